#include "module_api/statemachine/statemachine_auth_state.h"

#include <cstdint>
#include <optional>
#include <utility>

#include "framework/models/authorization.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "utils/foundation/event_priority.h"
#include "utils/foundation/one_of.h"
#include "velmosdk/types.h"

namespace velmo {
namespace {

namespace authorization = models::authorization;
using namespace velmo_common::utils;

constexpr int32_t kLoggedInElsewhereCode = -1012;

constexpr int32_t kNetworkResult = 5008;
constexpr int32_t kFirstNetworkResult = 5100;
constexpr int32_t kLastNetworkResult = 5299;

// The results that call for a reconnect, in addition to network errors.
constexpr int32_t kResultsToReconnect[] = {5005, 5016, 5018, 5019, 5020, 5031};

// In these states, no login is under way.
constexpr int32_t kEndedStates[] = {velmosdk::kAuthStateNone, velmosdk::kAuthStateAuthorized,
                                    velmosdk::kAuthStateCancelled, velmosdk::kAuthStateFailed,
                                    velmosdk::kAuthStateFailedToo};

// After a logout, the client may take this long to start the next login.
constexpr int64_t kNextLoginDelayMs = 3000;

}  // namespace

void StateMachineAuthState::Authorize(int auth_type) {
  may_request_user_ = false;
  const Variant no_parameters{VariantMap()};
  switch (auth_type) {
    case velmosdk::kAuthTypeUser:
      VELMO_LOG(Trace) << "authorize as user";
      CallModelWithMap(authorization::kAuthorizeAsUser, no_parameters);
      break;
    case velmosdk::kAuthTypeVisitor:
      VELMO_LOG(Trace) << "authorize as visitor";
      CallModelWithMap(authorization::kAuthorizeAsVisitor, no_parameters);
      break;
    default:
      VELMO_LOG(Error) << "somethins is wrong if comes here";
  }
}

void StateMachineAuthState::Reconnect() {
  VELMO_LOG(Trace) << "reconnect";
  CallModelWithMap(authorization::kReconnect);
}

bool StateMachineAuthState::ShouldReconnect() {
  const int32_t result = ReadModelMap(authorization::kGetAuthResult).GetInt32("auth_result");
  if (!IsOneOf(result, kResultsToReconnect) && !IsNetworkCausedResult(result)) {
    VELMO_LOG(Trace) << "start reconnect timer only offline cause by network";
    return false;
  }
  VELMO_LOG(Trace) << "should reconnect, result is: " << result;
  return true;
}

StateMachineAuthState::StateMachineAuthState(unsigned id, const std::string& name, framework::ViewModel* view_model)
    : State(id, name), events_(this, view_model) {
  VELMO_LOG(Trace) << "init:" << name;
  const auto check = [this, view_model] {
    // The page may close when the login ends.
    const auto alive = view_model ? view_model->weak_from_this().lock() : nullptr;
    CheckLogin();
  };
  login_check_ = timer::CreateTimer(check, BASE_HERE);
}

StateMachineAuthState::~StateMachineAuthState() { VELMO_LOG(Trace) << "unit"; }

void StateMachineAuthState::OnInit() {
  VELMO_LOG(Trace) << "tag";
  events_.Subscribe({
      {authorization::kAuthStateChanged, Handler(this, &StateMachineAuthState::OnEventAuthorizeStateUpdate)},
      {authorization::kLoggedOut, kBeforeViewModels,
       [this](const Variant*, bool&) {
         may_request_user_ = false;
         login_check_->Start(kNextLoginDelayMs, /*repeat=*/false);
       }},
  });
}

void StateMachineAuthState::StartWork(std::shared_ptr<void>&& data) {
  VELMO_LOG(Trace) << "auth state do work";
  if (!data) return FinishWork(kFailed, std::make_shared<Variant>());
  run_ = std::static_pointer_cast<Variant>(data);
  const int32_t auth_type = run_->GetInt32("auth_type");
  may_request_user_ = auth_type == velmosdk::kAuthTypeUser;
  // Do not log the parameters themselves, because they may contain a meeting password.
  VELMO_LOG(Trace) << "auth type param: " << auth_type
                   << ", end state id: " << run_->GetUint32("end_state_transition_event")
                   << ", end state param: " << !run_->Get("end_state_params").IsNull();
  if (!HasModel(models::kAuthorization)) return Finish(kFailed);

  // Any call to the login module may end this run or start another one.
  const auto run = run_;
  const int32_t state = ReadModelMap(authorization::kGetAuthState).GetInt32("auth_state");
  const int32_t current_type = ReadModelMap(authorization::kQueryAuthData).GetInt32("auth_type");
  if (run_ != run) return;
  VELMO_LOG(Trace) << "[login-module] state machine 状态机登录, auth type is " << auth_type << " auth state " << state;
  if (state == velmosdk::kAuthStateAuthorized && current_type == auth_type) return EnterEndState();
  switch (state) {
    case velmosdk::kAuthStateFailed:
    case velmosdk::kAuthStateFailedToo: {
      const bool reconnects = ShouldReconnect();
      if (run_ != run) return;
      if (reconnects) {
        VELMO_LOG(Trace) << "[login-module] state machine 状态机登录重连 auth type is " << auth_type << " auth state "
                         << state;
        return Reconnect();
      }
      [[fallthrough]];
    }
    case velmosdk::kAuthStateNone:
    case velmosdk::kAuthStateAuthorized:
      VELMO_LOG(Trace) << "[login-module] state machine 状态机登录开始登录, auth type is " << auth_type
                       << " auth state " << state;
      return Authorize(auth_type);
    case velmosdk::kAuthStateCancelled:
      VELMO_LOG(Error) << "should not come here, let's assert";
      return Finish(kCancelled);
    default:
      VELMO_LOG(Trace) << "do nothing but waiting for auth result";
  }
}

void StateMachineAuthState::OnCleanUp(bool cancelled) {
  VELMO_LOG(Trace) << "is cancel:" << cancelled;
  events_.Drop();
  login_check_->Stop();
  run_.reset();
}

void StateMachineAuthState::OnEventAuthorizeStateUpdate(const Variant* event) {
  if (!event || !run_) return;
  const int32_t state = event->GetInt32("auth_state");
  VELMO_LOG(Trace) << "auth_state_machine state: " << state;
  if (state == velmosdk::kAuthStateFailed || state == velmosdk::kAuthStateFailedToo) {
    return OnFailed(event->GetInt32("auth_result"));
  }
  if (state == velmosdk::kAuthStateCancelled) return Finish(kCancelled);
  if (state != velmosdk::kAuthStateAuthorized) return;

  const bool requires_user = run_->GetInt32("auth_type") == velmosdk::kAuthTypeUser;
  if (!requires_user || event->GetInt32("auth_type") != velmosdk::kAuthTypeVisitor) return EnterEndState();
  if (!may_request_user_) return Finish(kFailed);
  login_check_->Start(/*delay_ms=*/0, /*repeat=*/false);  // Later subscribers must see the visitor's login first.
}

void StateMachineAuthState::OnFailed(int32_t result) {
  if (result != velmosdk::kSDKResultKickOutPreConfirm) {
    if (!may_request_user_) return Finish(kFailed);
    const auto login = ReadLogin();
    if (!login) return;
    if (login->GetInt32("auth_type") == velmosdk::kAuthTypeUser) return Finish(kFailed);
    return login_check_->Start(/*delay_ms=*/0, /*repeat=*/false);
  }

  VELMO_LOG(Trace) << "error code is kSDKResultKickOutPreConfirm";
  if (run_->Get("login_param").GetBoolean("force_kick_other_device", true)) {
    VELMO_LOG(Trace) << "force kick logic";
    CallModel(authorization::kConfirmKickOut);
    return;
  }
  run_->Set("code", kLoggedInElsewhereCode);
  run_->Set("msg", "Account Already Login");
  Finish(kLoggedInElsewhere);
}

std::optional<Variant> StateMachineAuthState::ReadLogin() {
  const auto alive = weak_from_this().lock();  // The call may release the state machine.
  const auto run = run_;
  Variant login = ReadModelMap(authorization::kQueryAuthData);
  if (login.Empty()) login = ReadModelMap(authorization::kGetAuthState);  // Nobody is logged in.
  if (run_ != run) return std::nullopt;
  return login;
}

void StateMachineAuthState::CheckLogin() {
  const auto login = ReadLogin();
  if (!login) return;
  if (may_request_user_ && login->GetInt32("auth_type") != velmosdk::kAuthTypeUser) {
    return Authorize(velmosdk::kAuthTypeUser);
  }
  if (IsOneOf(login->GetInt32("auth_state", velmosdk::kAuthStateNone), kEndedStates)) Finish(kCancelled);
}

void StateMachineAuthState::Finish(Event event) { FinishWork(event, std::exchange(run_, nullptr)); }

void StateMachineAuthState::EnterEndState() {
  const auto run = std::exchange(run_, nullptr);
  FinishWork(run->GetUint32("end_state_transition_event"), std::make_shared<Variant>(run->Get("end_state_params")));
}

bool IsNetworkCausedResult(int result) {
  return result == kNetworkResult || (result >= kFirstNetworkResult && result <= kLastNetworkResult);
}

}  // namespace velmo
