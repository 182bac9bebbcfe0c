/*
 * Takes the in-meeting page from the pending join to its closing. Attaching stores the meeting,
 * prepares the alerts and subscribes to the completion events. The result of the join sets the
 * status and, after a failure, selects the alert that explains it. Leaving takes two steps, as the
 * action only requests it and the completion event closes the page.
 */
#include "view_models/in_meeting_page.h"

#include "framework/models/in_meeting.h"
#include "framework/navigator.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/foundation/while_alive.h"
#include "module_api/utils/join/join.h"
#include "module_api/utils/join/join_failed_alert.h"
#include "module_api/utils/media/device_errors/audio_exception.h"
#include "protocol.h"

namespace utils = velmo_common::utils;
using framework::Variant;

namespace {

constexpr velmosdk::LeaveMeetingReasonCode kLeaveReason{1};

}  // namespace

InMeetingPage::InMeetingPage() {
  alerts_.SetViewModel(this);
  alerts_.SetDelegate(this);
}

InMeetingPage::~InMeetingPage() {
  // The destructor's body runs before the members are destroyed, so `alerts_` lets go of this page
  // while both still exist.
  alerts_.SetDelegate(nullptr);
  alerts_.SetViewModel(nullptr);
}

void InMeetingPage::OnViewAttached(const Variant* view_params) {
  StatefulViewModel::OnViewAttached(view_params);
  // The item chosen on the home page. It supplies the subject in the status and the details for
  // the failure alerts.
  if (view_params) meeting_ = (*view_params)["view_params"]["data"]["meeting_item"];
  alerts_.SetViewAttached();
  alerts_.UpdateJoiningMeetingInfo(meeting_);
  utils::audio_exception::RegisterAudioExceptionAlertHost(context());
  // Comes after the meeting and the alerts are set up, because OnJoinCompleted uses both.
  events_.Subscribe({
      {models::in_meeting::kJoinCompleted, utils::Handler(this, &InMeetingPage::OnJoinCompleted)},
      {models::in_meeting::kLeaveCompleted, utils::Handler(this, &InMeetingPage::OnLeaveCompleted)},
  });
  SetStatus("joining");
}

void InMeetingPage::OnViewDetached() {
  // Undoes the attachment with the events first, so that no completion reaches a page whose alerts
  // are already detached.
  events_.Drop();
  alerts_.SetViewDetached();
  // The alert is closed while its host is still registered.
  utils::audio_exception::CloseAudioExceptionAlert();
  utils::audio_exception::UnregisterAudioExceptionAlertHost(context());
  StatefulViewModel::OnViewDetached();
}

void InMeetingPage::HandleAction(int action, const Variant* arguments) {
  // The status and the page stay as they are until OnLeaveCompleted is called.
  if (action == kLeave) utils::join::LeaveMeetingIfNeeded(kLeaveReason);
}

void InMeetingPage::OnJoinCompleted(const Variant* payload) {
  if (!payload) return;
  const auto result = static_cast<JoinResult>(payload->GetInt32("result"));
  SetStatus(result == JoinResult::kJoined ? "joined" : "not joined");
  switch (result) {
    case JoinResult::kJoined:
      // The example always uses the computer's audio, so the user has nothing to select.
      return utils::audio_exception::SetJoinMeetingAudioSelectComplete(true);
    case JoinResult::kFull:
      alerts_.ShowMeetingRoomIsFullAlert();
      return;
    case JoinResult::kRoomInUse:
      // The form of the details depends on the result. Here they are passed on as a Variant, while
      // a refusal carries them as JSON text.
      alerts_.DoHandleJoinMultiMeetingRoomError(static_cast<int>(result), payload->Get("details"));
      return;
    case JoinResult::kNotRegistered:
      alerts_.ShowNotEnrolledAlert(alerts_.GetNotEnrolledErrorMessage(meeting_));
      return;
    case JoinResult::kRefused:
      return ShowRefusal(payload->GetString("details"));
  }
}

void InMeetingPage::OnLeaveCompleted(const Variant*) {
  SetStatus("left");
  Close();
}

void InMeetingPage::ShowRefusal(const std::string& json) {
  // The user may answer the alert after this page is gone, so WhileAlive guards the callback's use
  // of `this`. The callback ignores its arguments, so the page closes whatever the answer is.
  utils::join::ShowCommonJoinFailedAlert(
      json.data(), static_cast<unsigned>(json.size()), &meeting_, this,
      utils::WhileAlive(this, [this](bool, int, const std::string&, bool) { Close(); }), Variant());
}

void InMeetingPage::SetStatus(const std::string& status) {
  // After a successful join this gives "Plans for the harbour: joined".
  SetPropValue(kStatus, meeting_.GetString("subject") + ": " + status);
}

void InMeetingPage::Close() {
  // Removes the page by its address, so a call after it has closed has no effect.
  framework::module::Navigator::Of(context(), framework::PageStack::kWindow).PopOther(utils::pages::kInMeeting);
}
