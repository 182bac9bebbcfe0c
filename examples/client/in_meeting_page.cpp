/*
 * Acts out a join whose outcome was fixed in the constructor. Attaching the view shows the subject
 * and "joining"; a timer then runs OnJoinEnded, which writes the final state and picks the alert
 * that fits the outcome. Both the delegate call and the callback of the refusal alert end in
 * Close, which takes the page off the window stack.
 */
#include "in_meeting_page.h"

#include <string>

#include "framework/navigator.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/join/join_failed_alert.h"

namespace utils = velmo_common::utils;
using framework::Variant;

namespace {

constexpr int64_t kServiceTakesMs = 300;
constexpr int kRoomInUse = 13411;  // the service's code

// What the service sends with the codes of a failed join.
const Variant kMeetingInRoom = base::variant::VariantMap{{"in_using_meeting_code", "987654321"},
                                                         {"in_using_meeting_id", uint64_t{4700}},
                                                         {"in_using_meeting_subject", "Budget"}};
const std::string kTips = R"({
  "error_code": 9001,
  "title": "This meeting takes guests from 9 o'clock",
  "content_list": [{"text": "Come back then, or ask the host to let you in.", "font_size": 14}],
  "button_list": [{"is_positive": true, "text": "OK", "action_id": 1}]
})";

}  // namespace

InMeetingPage::InMeetingPage(Road::End end) : end_(end) {
  alerts_.SetViewModel(this);
  alerts_.SetDelegate(this);
}

// Takes back the two pointers to this page that the constructor handed out, before the members,
// alerts_ among them, are destroyed.
InMeetingPage::~InMeetingPage() {
  alerts_.SetDelegate(nullptr);
  alerts_.SetViewModel(nullptr);
}

void InMeetingPage::OnViewAttached(const Variant* view_params) {
  StatefulViewModel::OnViewAttached(view_params);
  // Without parameters meeting_ stays empty, and the join still runs to its end.
  if (view_params) meeting_ = (*view_params)["view_params"]["data"]["meeting_item"];
  SetPropValue(kSubject, meeting_.GetString("subject"));
  SetPropValue(kState, "joining");
  join_ = utils::timer::Post([this] { OnJoinEnded(); }, kServiceTakesMs, BASE_HERE);
}

void InMeetingPage::OnJoinEnded() {
  SetPropValue(kState, end_ == Road::kJoined ? "in the meeting" : "not joined");
  // Has to come before the switch, so that the manager knows the meeting when an alert is
  // requested.
  alerts_.UpdateJoiningMeetingInfo(meeting_);
  switch (end_) {
    case Road::kJoined:
      break;
    case Road::kFull:
      alerts_.ShowMeetingRoomIsFullAlert();
      break;
    case Road::kInUse:
      alerts_.DoHandleJoinMultiMeetingRoomError(kRoomInUse, kMeetingInRoom);
      break;
    case Road::kNotRegistered:
      alerts_.ShowNotEnrolledAlert(alerts_.GetNotEnrolledErrorMessage(meeting_));
      break;
    case Road::kRefused:
      ShowRefused();
      break;
  }
}

void InMeetingPage::ShowRefused() {
  // The callback ignores its four arguments, so the page closes whichever button was pressed.
  utils::join::ShowCommonJoinFailedAlert(
      kTips.data(), static_cast<unsigned>(kTips.size()), &meeting_, this,
      [this](bool, int, const std::string&, bool) { Close(); }, Variant());
}

void InMeetingPage::Close() {
  framework::module::Navigator::Of(context(), framework::PageStack::kWindow).PopOther(utils::pages::kInMeeting);
}
