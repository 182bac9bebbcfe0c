// Reports the analytics events of the Teamly join-limit alert.
#include <optional>
#include <utility>

#include "module_api/utils/alerts/teamly_join_limit_manager.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/join/join.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;
using Action = TeamlyMeetingAlertButtonAction;
using Scene = TeamylMeetingAlertDataReportScene;

// The default value of "transition_pop_up_type". Any other value stands for a meeting limit.
constexpr int kCrossMeetingPopUp = 1;

// A scene needs a row here, or its clicks are logged under an empty name.
constexpr std::pair<Scene, const char*> kClickEvents[] = {
    {Scene::kCrossMeeting, "e#inmeeting_crossmeeting_buy_pop#pc#click"},
    {Scene::kGrayPeriodCrossMeeting, "e#gray_period_inmeeting_crossmeeting_buy_pop#pc#click"},
    {Scene::kGrayPeriodMeetingLimit, "e#gray_period_meeting_limit_buy_pop#pc#click"},
    {Scene::kScheduleMeeting, "e#schedule_meeting_buy_pop#mobile#click"},
};

// An empty optional, which lets a row of the table below match whatever the scene is.
constexpr std::optional<Scene> kAnyScene;

// The number under which a button is reported, by "account_role". The first matching row applies.
constexpr struct {
  Action action;
  std::optional<Scene> scene;
  // Roles "1" and "8" share a column. A role that is not 1, 2, 3 or 8, or is empty, falls under
  // `other_role`.
  int role_1_or_8, role_3, role_2, other_role;
} kButtonNumbers[] = {
    {Action::kPurchase, kAnyScene, 1, 2, 0, 0},
    {Action::kGotoTeamly, kAnyScene, 3, 3, 3, 3},
    {Action::kAcknowledge, Scene::kGrayPeriodMeetingLimit, 3, 3, 3, 3},
    {Action::kAcknowledge, Scene::kGrayPeriodCrossMeeting, 4, 6, 4, 6},
    {Action::kAcknowledge, kAnyScene, 7, 6, 4, 6},
    {Action::kClose, Scene::kGrayPeriodMeetingLimit, 4, 4, 4, 4},
    {Action::kClose, kAnyScene, 5, 5, 5, 5},
};

// Returns an empty name for an unknown scene.
const char* GetClickEvent(Scene scene) {
  for (const auto& [known, event] : kClickEvents) {
    if (known == scene) return event;
  }
  return "";
}

// Rows are tried from the top, so a row for one scene has to stand above the kAnyScene row of the
// same action. Acknowledging with role "1" gives 4 in kGrayPeriodCrossMeeting, from its own row,
// but 7 in kScheduleMeeting, from the general row. An action without a row gives 0, which is also
// what a purchase gives for role "2".
int GetButtonNumber(Action action, Scene scene, const std::string& role) {
  for (const auto& row : kButtonNumbers) {
    if (row.action != action || (row.scene && row.scene != scene)) continue;
    if (role == "1" || role == "8") return row.role_1_or_8;
    if (role == "3") return row.role_3;
    return role == "2" ? row.role_2 : row.other_role;
  }
  return 0;
}

}  // namespace

// Also selects the scene under which button presses are reported.
void ShowTeamlyMeetingJoinLimitAlertManager::ExposureEventReport(const Variant* report_params) {
  const bool is_cross_meeting =
      report_params->GetInt32("transition_pop_up_type", kCrossMeetingPopUp) == kCrossMeetingPopUp;
  data_report_scene_ = is_cross_meeting ? Scene::kGrayPeriodCrossMeeting : Scene::kGrayPeriodMeetingLimit;
  const char* event = is_cross_meeting ? "e#gray_period_inmeeting_crossmeeting_buy_pop#all#exposure"
                                       : "e#gray_period_meeting_limit_buy_pop#all#exposure";
  analytics::LogEventWithProperties(event, join::GetJoinAlertReportParam(report_params));
}

// Reads no member but the scene and changes none, so HandlePurchaseAlertAction can call it on a
// copy after the manager is gone.
void ShowTeamlyMeetingJoinLimitAlertManager::ClickEventReport(Action action, const Variant* report_params) const {
  const Scene scene = data_report_scene_;
  auto properties = join::GetJoinAlertReportParam(report_params);
  const int number = GetButtonNumber(action, scene, properties["account_role"]);
  // The button number goes under a different key in the meeting-limit event than in the events of
  // the other scenes.
  const char* key = scene == Scene::kGrayPeriodMeetingLimit ? "action_button" : "crossmeeting_button";
  properties[key] = std::to_string(number);
  analytics::LogEventWithProperties(GetClickEvent(scene), std::move(properties));
}

}  // namespace velmo
