#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "framework/context.h"
#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/foundation/while_alive.h"

// The alert for a user who reaches a limit of a meeting that belongs to Teamly, the enterprise messaging app.
namespace velmo {

enum class TeamlyMeetingJoinLimitAlertSourceType : int32_t {
  // The "go to Teamly", negative and close buttons also leave the current meeting.
  kInMeeting = 1,
  // The purchase button also closes the alert.
  kCloseOnPurchase = 2,
};

enum class TeamlyMeetingAlertButtonAction : int32_t {
  kNone = 0,
  kPurchase = 1,
  kGotoTeamly = 2,
  kAcknowledge = 3,
  kClose = 4,
};

// Selects the analytics event that reports a button press.
enum class TeamylMeetingAlertDataReportScene : int32_t {
  kNone = 0,
  kCrossMeeting = 1,
  kGrayPeriodCrossMeeting = 2,
  kGrayPeriodMeetingLimit = 3,
  kScheduleMeeting = 4,
};

class VELMO_EXPORT IShowTeamlyMeetingJoinLimitAlertManagerDelegate {
 public:
  // The manager never calls this.
  virtual void TeamlyMeetingJoinLimitRejoinMeeting() {}

  // Called when the user wants to continue in Teamly. `join_context` has any of "meeting_id", "meeting_code" and
  // "meeting_subject". Return true if the delegate opens the meeting, or false to let the application open it.
  virtual bool TeamlyMeetingJoinLimitGotoTeamlyMeeting(Variant* join_context) { return false; }

  // Asks the delegate to leave the current meeting, or to close the page of a refused join.
  virtual void TeamlyMeetingJoinLimitQuitMeeting() {}

  // Returns the context in which the manager opens pages.
  virtual std::shared_ptr<const framework::Context> ViewModelContext() = 0;

  virtual ~IShowTeamlyMeetingJoinLimitAlertManagerDelegate() = default;
};

// Shows the alert on a view model and handles its buttons. The delegate may destroy the manager when it is asked to
// leave or open a meeting. Once the user is in another meeting, an open alert neither leaves nor opens one. An alert
// that outlives the manager stays open, and only its close button works. Main thread only.
class VELMO_EXPORT ShowTeamlyMeetingJoinLimitAlertManager {
 public:
  ShowTeamlyMeetingJoinLimitAlertManager() = default;
  ShowTeamlyMeetingJoinLimitAlertManager(const ShowTeamlyMeetingJoinLimitAlertManager&) = default;
  ShowTeamlyMeetingJoinLimitAlertManager& operator=(const ShowTeamlyMeetingJoinLimitAlertManager&) = default;
  virtual ~ShowTeamlyMeetingJoinLimitAlertManager();

  // The manager owns neither pointer, and either may be null.
  void SetViewModel(framework::StatefulViewModel* view_model);
  void SetDelegate(IShowTeamlyMeetingJoinLimitAlertManagerDelegate* delegate);

  // Does nothing, because each alert uses the source type that it was shown with.
  void SetSourceType(TeamlyMeetingJoinLimitAlertSourceType source_type);

  // Call this before showing an alert. One with "transition_pop_up_type" (see below) sets the scene itself.
  void SetDataReportScene(TeamylMeetingAlertDataReportScene scene);

  // These do nothing, because the manager subscribes to no events.
  void SetViewAttached();
  void SetViewDetached();

  // Shows the alert that the server describes in `params`, replacing the previous one. Does nothing without a view
  // model or a valid scene. The alert is modal if `is_set_modal` is true, and top-most otherwise.
  // `is_need_show_half_pay_plugin` is ignored. The keys of `params` are:
  //
  //   scene                       1 to 4. Only 1 and 3 offer a purchase, and 4 offers only "know_button".
  //   title, content              The alert's texts.
  //   purchase_button, teamly_button, know_button
  //                               Button texts. The first two that are allowed and not empty are shown.
  //   purchase_url                The page that the purchase button opens.
  //   meeting_id, meeting_code, meeting_subject
  //                               The meeting to open in Teamly, as strings.
  //   creator_uid, creator_appid  The meeting's creator, for analytics.
  //   transition_pop_up_type      If present, marks a transition ("gray") period alert. Showing it is reported.
  void ShowTeamlyMeetingJoinLimitAlert(const Variant* params, TeamlyMeetingJoinLimitAlertSourceType source_type,
                                       bool is_need_show_half_pay_plugin, bool is_set_modal);

 private:
  // The values that the buttons of one alert act on.
  struct AlertContext;

  static void GenerateAlertButtonsText(Variant* params, bool is_purchase_allowed,
                                       framework::UIViewModel::AlertBuilder& alert);
  void HandleAlertResult(int button, const AlertContext& alert);
  void HandlePurchaseAlertAction(const AlertContext& alert);
  void HandleGotoTeamlyAlertAction(const AlertContext& alert);
  void HandleCommonAlertAction(TeamlyMeetingAlertButtonAction action, bool leave, const AlertContext& alert);
  void DisposeAlert(int64_t alert_id);
  void LeaveMeeting();
  std::shared_ptr<const framework::Context> ViewModelContext() const;

  // Defined in teamly_join_limit_purchase.cpp.
  void Purchase(const std::string& purchase_url);
  static void NavigatorPayWeb(std::shared_ptr<const framework::Context> context, const std::string& url);

  // Defined in teamly_join_limit_reports.cpp.
  void ExposureEventReport(const Variant* report_params);
  void ClickEventReport(TeamlyMeetingAlertButtonAction action, const Variant* report_params) const;

  framework::StatefulViewModel* view_model_ = nullptr;
  IShowTeamlyMeetingJoinLimitAlertManagerDelegate* delegate_ = nullptr;
  int64_t alert_id_ = 0;
  TeamylMeetingAlertDataReportScene data_report_scene_ = TeamylMeetingAlertDataReportScene::kNone;
  velmo_common::utils::Life life_;
};

}  // namespace velmo
