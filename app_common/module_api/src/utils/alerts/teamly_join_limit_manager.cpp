/*
 * Shows an alert whose texts come from the caller's parameters and carries out the action of the
 * pressed button: purchase, go to a Teamly meeting, acknowledge or close.
 * ShowTeamlyMeetingJoinLimitAlert checks the parameters, picks up to two buttons and stores their
 * actions in a copy of the parameters. That copy travels with the alert's callback, and
 * HandleAlertResult reads the action back from it. The view model has to be set first. Handlers
 * may cause the manager to be destroyed, so they take what they need from the alert's context and
 * test for that before using a member again.
 */
#include "module_api/utils/alerts/teamly_join_limit_manager.h"

#include <algorithm>
#include <cstdint>
#include <optional>
#include <vector>

#include "framework/models/application.h"
#include "framework/models/in_meeting.h"
#include "framework/value.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/edition.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "utils/foundation/one_of.h"
#include "utils/in_meeting/main_meeting.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;
using framework::UIViewModel;
using Action = TeamlyMeetingAlertButtonAction;
using SourceType = TeamlyMeetingJoinLimitAlertSourceType;

// Values of the parameter "scene".
constexpr int64_t kFirstScene = 1;
constexpr int64_t kLastScene = 4;
// The purchase button is considered in these scenes alone, and the common version leaves it out
// even here.
constexpr int64_t kPurchaseScenes[] = {1, 3};
// The Teamly button is dropped in this scene, and it is not a purchase scene either, so just the
// acknowledge button is left.
constexpr int64_t kAcknowledgeOnlyScene = 4;

constexpr int kAlertPriority = 75004;
constexpr int kAlertAlignment = 0;
constexpr int kAlertType = 5;

constexpr char kGrayPeriodType[] = "transition_pop_up_type";

Variant CreatorOf(const Variant& meeting) {
  return VariantMap{{"creator_uid", meeting.GetString("creator_uid")},
                    {"creator_appid", meeting.GetString("creator_appid")}};
}

// A gray-period alert reports the creator of the current meeting, if there is one.
Variant MakeReportParams(const Variant& params) {
  if (!params.Has(kGrayPeriodType)) return CreatorOf(params);
  const Variant current = AskModelMap(models::in_meeting::kGetCurrentMeeting);
  // Without a "meeting_item" in the model's answer, the creator fields of the caller's parameters
  // are used.
  Variant report_params = CreatorOf(current.Has("meeting_item") ? current["meeting_item"] : params);
  // ExposureEventReport chooses its event by this value, so it has to travel with the creator
  // fields.
  report_params.Set(kGrayPeriodType, params[kGrayPeriodType]);
  return report_params;
}

// Returns null if `params` names no meeting.
Variant MakeTeamlyJoinContext(const Variant& params) {
  Variant join_context;
  for (const char* key : {"meeting_id", "meeting_code", "meeting_subject"}) {
    // One key that is present is enough to make this a map. If none is, the value stays null and
    // fails the IsMap() test in GotoTeamlyMeeting.
    if (params.Has(key)) join_context.Set(key, params.GetString(key));
  }
  return join_context;
}

// `delegate` may be null.
void GotoTeamlyMeeting(IShowTeamlyMeetingJoinLimitAlertManagerDelegate* delegate, Variant join_context) {
  if (!join_context.IsMap()) {
    VELMO_LOG(Warning) << "meeting id error";
    return;
  }
  // The delegate gets the first chance to open the meeting. The model does it if there is no
  // delegate or it returns false.
  const bool handled = delegate && delegate->TeamlyMeetingJoinLimitGotoTeamlyMeeting(&join_context);
  VELMO_LOG(Trace) << "click goto teamdesk: " << handled
                   << " meeting_info: " << framework::VariantToString(join_context);
  if (!handled) CallModel(models::application::kOpenMeetingInTeamly, join_context);
}

// Returns the action of the "positive", "neutral" or "negative" button, and logs the press.
Action PressedAction(const Variant& params, const std::string& button) {
  // The cast is unchecked. A number that matches no case in HandleAlertResult leads to no action.
  const int action = params.GetInt32(button + "_action");
  VELMO_LOG(Trace) << "click " << button << " button, do action:" << action;
  return static_cast<Action>(action);
}

}  // namespace

// What a button handler needs, fixed when the alert is shown. Handlers read it in place of the
// manager's state, which may have changed or gone by the time of the press.
struct ShowTeamlyMeetingJoinLimitAlertManager::AlertContext {
  bool IsInMeeting() const { return source_type == SourceType::kInMeeting; }

  // The caller's parameters, with the actions of the buttons added.
  Variant params;
  Variant report_params;
  SourceType source_type;
  std::optional<uint64_t> main_meeting;  // Where the alert was shown; see CurrentMainMeeting().
  // Not known until the alert is created, so the callback fills it in on its own copy.
  int64_t id = 0;
};

ShowTeamlyMeetingJoinLimitAlertManager::~ShowTeamlyMeetingJoinLimitAlertManager() = default;

void ShowTeamlyMeetingJoinLimitAlertManager::SetViewModel(framework::StatefulViewModel* view_model) {
  view_model_ = view_model;
}

void ShowTeamlyMeetingJoinLimitAlertManager::SetDelegate(IShowTeamlyMeetingJoinLimitAlertManagerDelegate* delegate) {
  delegate_ = delegate;
}

void ShowTeamlyMeetingJoinLimitAlertManager::SetSourceType(SourceType) {}

// ExposureEventReport overwrites this scene when a gray-period alert is shown, and the value stays
// in force until it is next set.
void ShowTeamlyMeetingJoinLimitAlertManager::SetDataReportScene(TeamylMeetingAlertDataReportScene scene) {
  data_report_scene_ = scene;
}

void ShowTeamlyMeetingJoinLimitAlertManager::SetViewAttached() {}
void ShowTeamlyMeetingJoinLimitAlertManager::SetViewDetached() {}

// Logs and returns, leaving an alert that is already open untouched, if the view model is missing,
// `params` is not a map or the scene is outside 1 to 4.
void ShowTeamlyMeetingJoinLimitAlertManager::ShowTeamlyMeetingJoinLimitAlert(const Variant* params,
                                                                             SourceType source_type,
                                                                             bool is_need_show_half_pay_plugin,
                                                                             bool is_set_modal) {
  if (!view_model_) {
    VELMO_LOG(Error) << "view_model_ is null.";
    return;
  }
  if (!params || !params->IsMap()) {
    VELMO_LOG(Error) << "TeamlyMeetingJoinLimitAlert params is invalid!";
    return;
  }
  const int64_t scene = params->GetInteger("scene");
  if (scene < kFirstScene || scene > kLastScene) {
    VELMO_LOG(Warning) << "The scene(" << scene << ") is invalid, cannot handle it!";
    return;
  }
  AlertContext context{*params, MakeReportParams(*params), source_type, inmeeting::CurrentMainMeeting()};
  // Needs the report parameters built above, and comes before the alert is shown because clicks
  // are reported under the scene it settles.
  if (params->Has(kGrayPeriodType)) ExposureEventReport(&context.report_params);

  // The common version reads its own pair of texts and gets no purchase button.
  const bool is_common = IsCommonVersion();
  auto alert = MakeAlert(view_model_, {params->GetString(is_common ? "check_title" : "title"),
                                       params->GetString(is_common ? "check_content" : "content")});
  if (is_set_modal) {
    alert.SetModal(true);
  } else {
    alert.SetTopMost(true);
  }
  // Has to run before the lambda below copies `context`, because it adds the button actions to
  // `context.params`.
  GenerateAlertButtonsText(&context.params, !is_common && IsOneOf(scene, kPurchaseScenes), alert);
  const auto pressed = [this, context](int64_t id, int button, Variant*) {
    // Disposing the alert may destroy this callback, so the handlers work on a copy.
    AlertContext pressed_alert = context;
    pressed_alert.id = id;
    HandleAlertResult(button, pressed_alert);
  };
  alert.SetPriority(kAlertPriority)
      .setAlignment(kAlertAlignment)
      .SetAutoDismiss(false)
      .SetType(kAlertType)
      .SetShowCloseBtn(true)
      .SetCloseBtnClickClose(true)
      .SetInteractiveFunc(WhileAlive(&life_, pressed));

  // Done before `alert_id_` takes the new id, since DisposeAlert clears the member when the ids
  // match.
  if (alert_id_ != 0) DisposeAlert(alert_id_);
  alert_id_ = alert.Create();
  alert.Show();
}

// Sets up to two buttons on `alert`, and stores their actions in `params`.
void ShowTeamlyMeetingJoinLimitAlertManager::GenerateAlertButtonsText(Variant* params, bool is_purchase_allowed,
                                                                      UIViewModel::AlertBuilder& alert) {
  struct Button {
    bool is_allowed;
    std::string text;
    Action action;
  };
  // The order is the priority. Of the usable buttons, the first becomes the positive one, the
  // second the negative one, and a third is dropped. With all texts given outside the common
  // version, scene 1 shows purchase and Teamly, scene 2 shows Teamly and acknowledge, and scene 4
  // shows acknowledge alone.
  std::vector<Button> buttons{
      {is_purchase_allowed, params->GetString("purchase_button"), Action::kPurchase},
      {params->GetInteger("scene") != kAcknowledgeOnlyScene, params->GetString("teamly_button"), Action::kGotoTeamly},
      {true, params->GetString("know_button"), Action::kAcknowledge},
  };
  // An empty text removes a button just as a forbidden action does, and those after it move up.
  const auto is_unusable = [](const Button& button) { return !button.is_allowed || button.text.empty(); };
  buttons.erase(std::remove_if(buttons.begin(), buttons.end(), is_unusable), buttons.end());

  if (!buttons.empty()) {
    alert.SetPositiveText(buttons[0].text);
    params->Set("positive_action", static_cast<int>(buttons[0].action));
  }
  if (buttons.size() > 1) {
    alert.SetNegativeText(buttons[1].text);
    params->Set("negative_action", static_cast<int>(buttons[1].action));
  }
}

void ShowTeamlyMeetingJoinLimitAlertManager::HandleAlertResult(int button, const AlertContext& alert) {
  switch (button) {
    case UIViewModel::kPositive: {
      // Kept in a local, so the tests below still hold if a handler has destroyed the manager.
      const Action action = PressedAction(alert.params, "positive");
      if (action == Action::kPurchase) HandlePurchaseAlertAction(alert);
      if (action == Action::kGotoTeamly) HandleGotoTeamlyAlertAction(alert);
      // Acknowledging is the only choice here, so it does not leave the meeting.
      if (action == Action::kAcknowledge) HandleCommonAlertAction(action, /*leave=*/false, alert);
      return;
    }
    case UIViewModel::kNeutral:
      // GenerateAlertButtonsText writes no "neutral_action", so a neutral action can come only
      // from the caller's parameters.
      if (PressedAction(alert.params, "neutral") == Action::kGotoTeamly) HandleGotoTeamlyAlertAction(alert);
      return;
    case UIViewModel::kNegative: {
      // Acknowledging stands beside another offer here, so it turns that offer down and, for an
      // in-meeting alert, leaves the meeting.
      const Action action = PressedAction(alert.params, "negative");
      if (action == Action::kGotoTeamly) HandleGotoTeamlyAlertAction(alert);
      if (action == Action::kAcknowledge) HandleCommonAlertAction(action, alert.IsInMeeting(), alert);
      return;
    }
    case UIViewModel::kClose:
      VELMO_LOG(Trace) << "click close";
      HandleCommonAlertAction(Action::kClose, alert.IsInMeeting(), alert);
      return;
  }
}

void ShowTeamlyMeetingJoinLimitAlertManager::HandlePurchaseAlertAction(const AlertContext& alert) {
  const auto alive = life_.weak_from_this();
  const auto reporter = *this;  // Opening the page may destroy the manager. The click is reported all the same.
  Purchase(alert.params.GetString("purchase_url"));
  reporter.ClickEventReport(Action::kPurchase, &alert.report_params);
  // The original manager is tested, not the copy in `reporter`, because `alert_id_` has to be
  // cleared in the original. For other source types the alert is not disposed of here.
  if (!alive.expired() && alert.source_type == SourceType::kCloseOnPurchase) DisposeAlert(alert.id);
}

// Leaving the current meeting may destroy the manager. The other meeting is opened all the same, unless the user has
// entered another one since, which is not left.
void ShowTeamlyMeetingJoinLimitAlertManager::HandleGotoTeamlyAlertAction(const AlertContext& alert) {
  const auto alive = life_.weak_from_this();
  // Read before the next call, which may leave the meeting and so change the answer.
  const bool is_outdated = inmeeting::IsInAnotherMeeting(alert.main_meeting);
  HandleCommonAlertAction(Action::kGotoTeamly, alert.IsInMeeting(), alert);
  // `delegate_` is read only while the manager is alive. With a null delegate, the model opens the
  // meeting.
  if (!is_outdated) GotoTeamlyMeeting(alive.expired() ? nullptr : delegate_, MakeTeamlyJoinContext(alert.params));
}

void ShowTeamlyMeetingJoinLimitAlertManager::HandleCommonAlertAction(Action action, bool leave,
                                                                     const AlertContext& alert) {
  // Leaving comes last because it may destroy the manager, which the report and the disposal still
  // need.
  ClickEventReport(action, &alert.report_params);
  DisposeAlert(alert.id);
  // Outside a meeting, this closes the page of a refused join.
  if (leave && !inmeeting::IsInAnotherMeeting(alert.main_meeting)) LeaveMeeting();
}

void ShowTeamlyMeetingJoinLimitAlertManager::DisposeAlert(int64_t alert_id) {
  if (!view_model_) return;
  // A press on an older alert must not clear the id of the one that replaced it.
  if (alert_id == alert_id_) alert_id_ = 0;
  view_model_->DisposeAlert(alert_id);
}

void ShowTeamlyMeetingJoinLimitAlertManager::LeaveMeeting() {
  if (delegate_) delegate_->TeamlyMeetingJoinLimitQuitMeeting();
}

// Gives the page opened by Purchase its context, which is null without a delegate.
std::shared_ptr<const framework::Context> ShowTeamlyMeetingJoinLimitAlertManager::ViewModelContext() const {
  return delegate_ ? delegate_->ViewModelContext() : nullptr;
}

}  // namespace velmo
