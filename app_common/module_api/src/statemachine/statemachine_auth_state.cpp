#include "module_api/statemachine/statemachine_auth_state.h"

#include <cstdint>
#include <optional>
#include <utility>

#include "framework/models/authorization.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/while_alive.h"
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

}  // namespace

void StateMachineAuthState::Authorize(int auth_type) {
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
}

StateMachineAuthState::~StateMachineAuthState() { VELMO_LOG(Trace) << "unit"; }

void StateMachineAuthState::OnInit() {
  VELMO_LOG(Trace) << "tag";
  events_.Subscribe({
      {authorization::kAuthStateChanged, Handler(this, &StateMachineAuthState::OnEventAuthorizeStateUpdate)},
      {authorization::kLoggedOut, kBeforeViewModels, Handler(this, &StateMachineAuthState::OnLoggedOut)},
  });
}

void StateMachineAuthState::StartWork(std::shared_ptr<void>&& data) {
  VELMO_LOG(Trace) << "auth state do work";
  if (!data) return FinishWork(kFailed, std::make_shared<Variant>());
  run_ = std::static_pointer_cast<Variant>(data);
  has_requested_login_ = false;
  const int32_t auth_type = run_->GetInt32("auth_type");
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
  if (RequiresUser() && current_type == velmosdk::kAuthTypeVisitor) expects_logout_ = true;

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
      return RequestLogin(current_type);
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
  login_request_.reset();
  run_.reset();
  if (!cancelled) expects_logout_ = false;  // The login that a cancelled run requested is still under way.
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

  const bool is_visitor = event->GetInt32("auth_type") == velmosdk::kAuthTypeVisitor;
  if (is_visitor && RequiresUser()) return RequestLoginAsync(velmosdk::kAuthTypeVisitor);
  EnterEndState();
}

void StateMachineAuthState::OnFailed(int32_t result) {
  if (result != velmosdk::kSDKResultKickOutPreConfirm) {
    // The failed login may be that of a visitor, which was under way when this run started.
    const auto failed_type = ReadLoginType();
    if (!failed_type) return;
    if (RequiresUser() && failed_type != velmosdk::kAuthTypeUser) return RequestLoginAsync(*failed_type);
    return Finish(kFailed);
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

void StateMachineAuthState::OnLoggedOut(const Variant* event, bool& pass_on) {
  if (!run_) return;
  if (std::exchange(expects_logout_, false)) {
    if (has_requested_login_) return;
    // Another page, or the run that this one cancelled, may have requested the login.
    const auto new_type = ReadLoginType();
    if (!new_type || new_type == run_->GetInt32("auth_type")) return;
  }
  VELMO_LOG(Trace) << "logged out while waiting for auth result";
  Finish(kCancelled);
}

bool StateMachineAuthState::RequiresUser() const { return run_->GetInt32("auth_type") == velmosdk::kAuthTypeUser; }

std::optional<int32_t> StateMachineAuthState::ReadLoginType() {
  const auto alive = weak_from_this().lock();  // The call may release the state machine.
  const auto run = run_;
  const int32_t type = ReadModelMap(authorization::kQueryAuthData).GetInt32("auth_type");
  if (run_ != run) return std::nullopt;
  return type;
}

void StateMachineAuthState::RequestLogin(int current_type) {
  has_requested_login_ = true;
  const int32_t auth_type = run_->GetInt32("auth_type");
  expects_logout_ = current_type != 0 && current_type != auth_type;
  Authorize(auth_type);
}

void StateMachineAuthState::RequestLoginAsync(int current_type) {
  if (has_requested_login_) return Finish(kFailed);
  const auto request = [this, current_type] { RequestLogin(current_type); };
  login_request_ = timer::Post(WhileAlive(this, request), /*delay_ms=*/0, BASE_HERE);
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
