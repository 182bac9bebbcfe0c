#include "module_api/viewmodel/join/join_meeting_base_view_model.h"

#include <cstdint>
#include <utility>

#include "framework/models/account.h"
#include "framework/models/authorization.h"
#include "framework/models/in_meeting.h"
#include "framework/navigator.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/foundation/process_singleton.h"
#include "module_api/utils/foundation/while_alive.h"
#include "module_api/utils/identity/account_facts.h"
#include "module_api/utils/in_meeting/pip.h"
#include "module_api/utils/join/join.h"
#include "utils/foundation/event_priority.h"
#include "velmosdk/services.h"
#include "velmosdk/types.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;

// The state machine's end states and their events, which must differ from those of the login states.
enum JoinState : unsigned { kNormalJoinState = 24, kSwitchDeviceJoinState = 48, kMultiDeviceJoinState = 96 };
enum JoinEvent : unsigned { kNormalJoin = 1024, kSwitchDeviceJoin = 2048, kMultiDeviceJoin = 4096 };

enum JoinMeetingType { kNormal = 0, kSwitchDevice = 1, kMultiDevice = 2 };

constexpr int kSwitchAlertPriority = 75000;

// The pages of the user's latest joins.
struct LatestJoin {
  std::weak_ptr<framework::ViewModel> page;
  std::weak_ptr<framework::ViewModel> checked_page;  // The page with the latest join that was not refused.
};

// Returns an empty string if no user is logged in.
std::string GetNickname() {
  Variant login;
  if (!CallModel(models::authorization::kQueryAuthData, Variant::Null(), &login)) return "";
  return ReadModelAnswer<Variant>(models::account::kGetProfile).GetString("nick_name");
}

}  // namespace

JoinMeetingBaseViewModel::JoinMeetingBaseViewModel() {
  VELMO_LOG(Trace) << this;
  const auto end_state = [this](JoinState id, const char* name, JoinMeetingType type) {
    return std::make_shared<StateMachine::State>(id, name, [this, type](std::shared_ptr<void>&& params) {
      auto& meeting_item = *static_cast<Variant*>(params.get());
      meeting_item.Set("join_meeting_type", type);
      DoJoin(meeting_item);
      return base::statemachine::MakeStateResult();
    });
  };
  SetupAuthStateMachine(
      {{kNormalJoin, end_state(kNormalJoinState, "normal_join_state", kNormal)},
       {kSwitchDeviceJoin, end_state(kSwitchDeviceJoinState, "switch_device_join_state", kSwitchDevice)},
       {kMultiDeviceJoin, end_state(kMultiDeviceJoinState, "multi_device_join_state", kMultiDevice)}},
      this);
  join_limit_alert_manager_.SetDelegate(this);
  join_limit_alert_manager_.SetViewModel(this);
}

JoinMeetingBaseViewModel::~JoinMeetingBaseViewModel() {
  VELMO_LOG(Trace) << this;
  ReleaseAuthStateMachine();
  join_limit_alert_manager_.SetDelegate(nullptr);
  join_limit_alert_manager_.SetViewModel(nullptr);
}

void JoinMeetingBaseViewModel::OnViewAttached(const Variant* view_params) {
  VELMO_LOG(Trace) << this;
  AuthorizeViewModelT::OnViewAttached(view_params);
  join_limit_alert_manager_.SetViewAttached();
  SubscribeToPayGuide();
}

void JoinMeetingBaseViewModel::OnViewDetached() {
  VELMO_LOG(Trace) << this;
  DismissMultiDeviceJoinPayGuide();
  AuthorizeViewModelT::OnViewDetached();
  join_limit_alert_manager_.SetViewDetached();
  pay_guide_events_.Drop();
}

void JoinMeetingBaseViewModel::HandleAction(int action, const Variant* arguments) {
  analytics::LogActionEvent(arguments);
  if (action == kActionMultiDeviceMouseHover) HandleMultiDeviceMouseHover(arguments);
  if (action == kActionMultiDeviceMouseMove) HandleMultiDeviceMouseMove(arguments);
}

// ---- Step 1: logging in ----

void JoinMeetingBaseViewModel::NormalJoin(const Variant& meeting_item) { StartJoin(kNormalJoin, meeting_item); }

void JoinMeetingBaseViewModel::SwitchDeviceJoin(const Variant& meeting_item) {
  StartJoin(kSwitchDeviceJoin, meeting_item);
}

void JoinMeetingBaseViewModel::MultiDeviceJoin(const Variant& meeting_item) {
  StartJoin(kMultiDeviceJoin, meeting_item);
}

// Cancels any earlier join of this page, whichever step it has reached. DoJoin() cancels that of another page.
void JoinMeetingBaseViewModel::StartJoin(unsigned event, const Variant& meeting_item) {
  ProcessSingleton<LatestJoin>::Get().page = weak_from_this();
  ForgetJoin();
  join_limit_alert_manager_.InvalidateAlerts();  // Also those about an earlier join that has failed.
  HandleActionWithAuthStateMachine(velmosdk::kAuthTypeUser, event, &meeting_item);
}

// Does not affect a join that still waits for its login. DoJoin() drops that one if necessary.
void JoinMeetingBaseViewModel::CancelJoin() {
  const bool is_pending = pending_join_ && join_limit_alert_manager_.HasPendingJoin();
  ForgetJoin();
  if (is_pending) join_limit_alert_manager_.CancelJoin();
}

// Leaves the alerts of the join-limit manager alone, which closes them itself on a logout.
void JoinMeetingBaseViewModel::ForgetJoin() {
  logout_events_.Drop();
  pending_join_ = nullptr;
  if (switch_alert_id_ != 0) DisposeAlert(std::exchange(switch_alert_id_, 0));
}

void JoinMeetingBaseViewModel::WillEnterState(StateMachine*, std::shared_ptr<StateMachine::State> state,
                                              std::shared_ptr<void>) {
  VELMO_LOG(Trace) << "enter state " << state->id();
  if (state->id() == kDoAuthState) ShowLoading("");
}

void JoinMeetingBaseViewModel::WillExitState(StateMachine*, unsigned, std::shared_ptr<StateMachine::State> state,
                                             std::shared_ptr<void>) {
  VELMO_LOG(Trace) << "exit state " << state->id();
  if (state->id() != kCheckAuthState && state->id() != kDoAuthState) DisposeLoading();
}

void JoinMeetingBaseViewModel::WillAbort(StateMachine*, std::shared_ptr<StateMachine::State> state,
                                         std::shared_ptr<void>) {
  VELMO_LOG(Trace) << "abort state " << state->id();
  DisposeLoading();
}

// ---- Step 2: checking that the user may join now ----

void JoinMeetingBaseViewModel::DoJoin(const Variant& meeting_item) {
  auto& latest = ProcessSingleton<LatestJoin>::Get();
  const auto self = weak_from_this().lock();
  const auto latest_page = latest.page.lock();
  if (latest_page && latest_page != self) {
    VELMO_LOG(Trace) << this << " another page has started a join during the login";
    return join_limit_alert_manager_.CancelJoin();
  }
  // The logout of a visitor may be reported after the login of the user.
  const auto on_logged_out = [this](const Variant*, bool&) {
    if (!account::IsUserAuthorized()) ForgetJoin();
  };
  logout_events_.Subscribe({{models::authorization::kLoggedOut, kBeforeViewModels, on_logged_out}});
  pending_join_ = WhileAlive(this, [this, meeting_item] { JoinIfNeeded(meeting_item); });
  join_limit_alert_manager_.CheckAndJoinNewMeeting(meeting_item.GetUint64("meeting_id"),
                                                   meeting_item.GetString("subject"), /*join_params=*/nullptr);
  // While another page's join is being checked, the in-meeting module refuses this one. The other one then goes on. If
  // the confirmation has already arrived, `pending_join_` is empty.
  const bool is_refused = pending_join_ && !join_limit_alert_manager_.HasPendingJoin();
  if (is_refused) return;
  const auto earlier = std::exchange(latest.checked_page, self).lock();
  if (earlier && earlier != self) static_cast<JoinMeetingBaseViewModel&>(*earlier).CancelJoin();
}

bool JoinMeetingBaseViewModel::JoinNewMeetingDidConfirm() {
  VELMO_LOG(Trace) << this;
  const auto join = std::exchange(pending_join_, nullptr);
  if (!join) return false;
  join();
  return true;
}

// ---- Step 3: confirming a switch from the current meeting, and joining ----

void JoinMeetingBaseViewModel::JoinIfNeeded(Variant meeting_item) {
  meeting_item.Set("join_from", JoinFrom());
  meeting_item.Set("quiet_switch", true);
  if (!CallModel(models::in_meeting::kIsInMeeting) && !join::IsRoomSwitching()) return Join(meeting_item);

  AlertBuilder alert(this);
  pip::BuildSwitchAlert(&alert, &meeting_item);
  const auto pressed = [this, meeting_item](int64_t alert_id, int button, Variant*) {
    if (alert_id != switch_alert_id_) return;
    switch_alert_id_ = 0;
    button == kPositive ? Join(meeting_item) : ForgetJoin();
  };
  switch_alert_id_ = alert.SetPriority(kSwitchAlertPriority).SetInteractiveFunc(WhileAlive(this, pressed)).Create();
  alert.Show();
}

void JoinMeetingBaseViewModel::Join(const Variant& meeting_item) {
  ForgetJoin();  // From here on, it is no longer pending.
  const std::string meeting_code = meeting_item.GetString("meeting_code");
  if (!meeting_item.IsMap() || meeting_code.empty()) {
    VELMO_LOG(Error) << this << (meeting_item.IsMap() ? " 2" : " 1");  // 1: no item. 2: no meeting code.
    return;
  }
  const uint64_t meeting_id = meeting_item.GetUint64("meeting_id");
  auto* analytics = velmosdk::utils::service::GetAnalyticsService();
  if (meeting_id != 0 && analytics) analytics->SetMeetingId(std::to_string(meeting_id));

  const Variant join = VariantMap{{"nickname", GetNickname()}, {"meeting_item", meeting_item}};
  OnWillNavigateToInMeeting(join);
  framework::module::Navigator::Of(context(), framework::PageStack::kWindow)
      .Push(pages::kInMeeting, VariantMap{{"from_native", true},
                                          {"from_where", JoinFromScheme()},
                                          {"meeting_code", meeting_code},
                                          {"join_from", meeting_item.GetInteger("join_from")},
                                          {"join_meeting_type", meeting_item.GetInteger("join_meeting_type")},
                                          {"join_switch_instance", meeting_item.GetString("join_switch_instance")},
                                          {"data", join}});
  OnDidNavigateToInMeeting(join);
}

}  // namespace velmo
