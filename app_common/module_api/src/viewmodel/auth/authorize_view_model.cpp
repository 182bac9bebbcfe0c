/*
 * Gives view models a shared base for login handling: event subscriptions, checks before an
 * action, and a state machine that gets the user logged in first. AuthorizeViewModelT ties the
 * subscriptions to the view's attaching and detaching. Event handlers fill in details from the
 * authorization model. For an action that needs a login, SetupAuthStateMachine() must come before
 * HandleActionWithAuthStateMachine(). A run checks the login state, logs in if necessary, and ends
 * in a state supplied at setup or in the failed or cancelled state.
 */
#include "module_api/viewmodel/auth/authorize_view_model.h"

#include <utility>

#include "framework/models/account.h"
#include "framework/models/authorization.h"
#include "framework/module.h"
#include "module_api/statemachine/statemachine_auth_state.h"
#include "module_api/statemachine/statemachine_check_auth_state.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/branding.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "utils/foundation/model_registry.h"
#include "utils/foundation/one_of.h"
#include "velmosdk/types.h"
#include "viewmodel/action_guard.h"

namespace velmo {
namespace {

namespace authorization = models::authorization;
using namespace velmo_common::utils;

// After these failures, the URL that launched the client is ignored.
constexpr int32_t kResultsWithoutSchemeMission[] = {
    velmosdk::kSDKResultSecurityRisk, velmosdk::kSDKResultPasswordChanged, 5013,
    velmosdk::kSDKResultTokenIllegal, velmosdk::kSDKResultTokenExpired,    velmosdk::kSDKResultKickOutPreConfirm};

}  // namespace

// Keeps a reference, so view_model must not be null and must outlive this object.
// AuthorizeViewModelT passes itself.
AuthorizeViewModelBase::AuthorizeViewModelBase(framework::StatefulViewModel* view_model, uint32_t event_priority)
    : view_model_(*view_model), event_priority_(event_priority), events_(view_model) {}

AuthorizeViewModelBase::~AuthorizeViewModelBase() {
  VELMO_LOG(Trace) << "[login-module] dealloc";
  // OnAttached() registers this listener and OnDetached() leaves it in place, so it must be
  // removed here; otherwise a pointer to a destroyed object would stay registered.
  util::applifecycle::RemoveAppLifecycleListener(this);
  ReleaseAuthStateMachine();
}

// ---- Events ----

void AuthorizeViewModelBase::OnAttached() {
  // Without a registry, nothing below is set up: no subscriptions, no lifecycle listener and no
  // logo.
  if (!HasModelRegistry()) return;
  using Self = AuthorizeViewModelBase;
  const uint32_t priority = event_priority_;
  // kLoggedOut has two entries: a plain one for OnNotifyLogout() and one with a priority, whose
  // handler can clear pass_on. The real-name event comes from two models but goes to one handler,
  // which replaces an open alert, so two events do not leave two alerts.
  events_.Subscribe({
      {authorization::kLoggedOut, Handler(this, &Self::OnNotifyLogout)},
      {authorization::kReconnecting, Handler(this, &Self::OnReconnecting)},
      {authorization::kNetworkBroken, Handler(this, &Self::OnEventNetworkBreakup)},
      {authorization::kReconnected, Handler(this, &Self::OnReconnectSuccess)},
      {authorization::kAuthStateChangedForViews, Handler(this, &Self::OnEventAuthorizeStateUpdate)},
      {authorization::kReconnectStopped, Handler(this, &Self::OnReconnectStop)},
      {authorization::kLoggedOut, priority, Handler(this, &Self::OnPriorityEventNotifyLogout)},
      {authorization::kReconnectFailed, priority, Handler(this, &Self::OnEventReconnectFailed)},
      {authorization::kAuthFailed, AuthFailedEventPriority(), Handler(this, &Self::OnEventAuthFailed)},
      {authorization::kCorpRealNameVerify, priority, Handler(this, &Self::OnEventCorpRealNameVerifyNotify)},
      {models::account::kCorpRealNameVerify, priority, Handler(this, &Self::OnEventCorpRealNameVerifyNotify)},
  });
  util::applifecycle::AddAppLifecycleListener(this);
  view_model_.SetPropValue(kPropLogoImage, context::GetLogoVerticalImagePath());
  // This class does not subscribe to this model. Recording it ends a derived class's subscriptions with the view.
  if (auto* links = framework::module::GetAppModuleModel(models::kHelpLinks)) {
    view_model_.RecordSubscribe(links, framework::SubscriberKey(&view_model_));
  }
}

void AuthorizeViewModelBase::OnDetached() {
  events_.Drop();
  if (auto* links = framework::module::GetAppModuleModel(models::kHelpLinks)) {
    // Must be the same key as in OnAttached(), since it identifies the subscription to remove.
    const int64_t key = framework::SubscriberKey(&view_model_);
    links->Unsubscribe(key);
    view_model_.RecordClearSubscribe(links, key);
  }
}

void AuthorizeViewModelBase::OnEventAuthorizeStateUpdate(const Variant* data) {
  const int32_t state = data ? data->GetInt32("auth_state") : 0;
  if (state == velmosdk::kAuthStateAuthorized) view_model_.DisposeLoading();
  const auto result = ReadModelAnswer<Variant>(authorization::kGetAuthResult);
  auto record = ReadModelAnswer<Variant>(authorization::kQueryAuthData);
  // The stored record is the base, and these three fields are overwritten from the auth result.
  // appeal_code is copied only if the result has it, so a missing one does not replace a value in
  // the record.
  for (const char* key : {"auth_result", "auth_message", "time_stamp"}) record.Set(key, result.Get(key));
  record.Set("auth_state", state);
  if (result.Has("appeal_code")) record.Set("appeal_code", result.Get("appeal_code"));
  OnAuthorizeStateUpdate(&record);
}

// Returning false tells callers such as RouterToGuideView() that nobody has taken over, so they
// open the guide page themselves. A version that navigates by itself returns true.
bool AuthorizeViewModelBase::OnLoginFinishNotify(const Variant& info) {
  VELMO_LOG(Trace) << "closed";
  return false;
}

// OnAttached() uses this for kAuthFailed alone; the other prioritized events take event_priority_
// directly.
uint32_t AuthorizeViewModelBase::AuthFailedEventPriority() { return event_priority_; }

// ---- Checks before an action ----

bool AuthorizeViewModelBase::CheckAuthorizeBeforeAction() { return CheckAuthorized(&view_model_); }

bool AuthorizeViewModelBase::CheckAuthorizeBeforeActionNoToast() { return CallModel(authorization::kIsAuthorized); }

bool AuthorizeViewModelBase::ShouleIgnoreSchemeMission() {
  const int32_t state = ReadModelAnswer<Variant>(authorization::kGetAuthState).GetInt32("auth_state");
  const int32_t result = ReadModelAnswer<Variant>(authorization::kQueryAuthData).GetInt32("auth_result");
  VELMO_LOG(Trace) << "[login-module] auth state: " << state << ",auth_result:" << result;
  // Both conditions are needed. State kAuthStateFailedToo with result 5013 gives true; the same
  // result still in the record under another state gives false.
  if (state != velmosdk::kAuthStateFailedToo || !IsOneOf(result, kResultsWithoutSchemeMission)) return false;
  VELMO_LOG(Trace) << "[login-module] should ignore parse scheme url mission";
  return true;
}

// ---- Running actions that require a login ----

void AuthorizeViewModelBase::SetupAuthStateMachine(const EndStates& end_states, StateMachine::Delegate* delegate) {
  // A second setup keeps the first machine and its end states. After ReleaseAuthStateMachine(), a
  // new setup is possible.
  if (auth_state_machine_) {
    VELMO_LOG(Error) << "[login-module] state machine can only setup once!";
    return;
  }
  const auto finish = [](std::shared_ptr<void>&&) { return base::statemachine::MakeStateResult(); };
  const auto check = std::make_shared<StateMachineCheckAuthState>(kCheckAuthState, "check_auth_state");
  const auto authorize = std::make_shared<StateMachineAuthState>(kDoAuthState, "do_auth_state", &view_model_);
  const auto failed = std::make_shared<StateMachine::State>(kAuthFailedState, "auth_failed_state", finish);
  const auto cancelled = std::make_shared<StateMachine::State>(kAuthCancelledState, "auth_cancelled_state", finish);

  auth_state_machine_ = base::statemachine::CreateStateMachine("auth_base_sm", delegate, /*flag=*/false);
  auth_state_machine_->SetInitialState(check);
  // An event without a transition of its own, from either working state, ends in the failed state.
  auth_state_machine_->AddFallbackTransition(check, failed);
  auth_state_machine_->AddFallbackTransition(authorize, failed);
  auth_state_machine_->AddTransition(check, StateMachineCheckAuthState::kAuthorize, authorize);
  auth_state_machine_->AddTransition(check, StateMachineCheckAuthState::kCancelled, cancelled);
  auth_state_machine_->AddTransition(authorize, StateMachineAuthState::kCancelled, cancelled);
  // Each end event is accepted from both states, so a run can finish straight after the check or
  // after a login. The events must differ from the kAuthorize and kCancelled events above, or one
  // event would have two targets.
  for (const auto& [event, state] : end_states) {
    auth_state_machine_->AddTransition(check, event, state);
    auth_state_machine_->AddTransition(authorize, event, state);
  }
}

void AuthorizeViewModelBase::HandleActionWithAuthStateMachine(int auth_type, unsigned end_state_transition_event,
                                                              const Variant* params) {
  if (!auth_state_machine_) {
    VELMO_LOG(Error) << "[login-module] state machine must be initialized first!";
    return;
  }
  // Carries the input of this run into the machine. If params is null, end_state_params is left
  // out.
  auto run = std::make_shared<Variant>();
  run->Set("auth_type", auth_type);
  run->Set("end_state_transition_event", end_state_transition_event);
  if (params) run->Set("end_state_params", *params);
  // Start() aborts a running action.
  if (auth_state_machine_->IsRunning()) VELMO_LOG(Trace) << "[login-module] state machine is running, abort it";
  auth_state_machine_->Start(std::move(run));
}

void AuthorizeViewModelBase::ReleaseAuthStateMachine() {
  VELMO_LOG(Trace) << "[login-module] release auth statemachine";
  auth_state_machine_.reset();  // Cancels a running action.
}

// ---- AuthorizeViewModelT ----

template <class Base>
AuthorizeViewModelT<Base>::AuthorizeViewModelT(uint32_t event_priority)
    : AuthorizeViewModelBase(this, event_priority) {}

// Base goes first, since OnAttached() sets a property and records a subscription on the view
// model.
template <class Base>
void AuthorizeViewModelT<Base>::OnViewAttached(const Variant* view_params) {
  Base::OnViewAttached(view_params);
  OnAttached();
}

// The order is reversed here, so the subscriptions end before Base detaches the view.
template <class Base>
void AuthorizeViewModelT<Base>::OnViewDetached() {
  OnDetached();
  Base::OnViewDetached();
}

// Only logs an error and ignores its arguments; a derived class has to handle its actions itself.
template <class Base>
void AuthorizeViewModelT<Base>::HandleAction(int action, const Variant* arguments) {
  VELMO_LOG(Error) << "[login-module] false";
}

// The member templates are defined in this .cpp, so other translation units can link only against
// the bases instantiated here. A new Base needs a line of its own.
template class VELMO_TEMPLATE_DEFINITION AuthorizeViewModelT<framework::StatefulViewModel>;
template class VELMO_TEMPLATE_DEFINITION AuthorizeViewModelT<ExtensionViewModelT<framework::StatefulViewModel, 0>>;
template class VELMO_TEMPLATE_DEFINITION AuthorizeViewModelT<ContributesViewModelT<framework::StatefulViewModel, 0>>;

}  // namespace velmo
