/*
 * Hands a join over to the in-meeting page, and decides whether the user may book meetings. The
 * two tasks are independent of each other. The booking check lets the user pass unless each kind
 * of meeting is blocked; if so, it informs the pre-meeting model, shows one of two alerts where
 * there is a view for it, and returns false. The alerts do not affect the result, which is
 * returned without waiting for a button press.
 */
#include "module_api/utils/join/join_hand_over.h"

#include <string>
#include <utility>

#include "framework/models/pre_meeting.h"
#include "framework/navigator.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/edition.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/foundation/server_switch.h"
#include "velmosdk/services.h"

namespace velmo_common::utils {
namespace {

using framework::UIViewModel;

constexpr int kTitle = 0x1B14397B_id;
constexpr int kMayNotBook = 0x2080A1EB_id;
constexpr int kMayApply = 0x67D65869_id;
constexpr int kMayAssign = 0x9066D7BD_id;
constexpr int kKnow = 0xD35AB2FB_id;
constexpr int kApply = 0x13B2E309_id;
constexpr int kAssign = 0xE40C7229_id;

constexpr int kLineSpace = 6;

void ReportAlert(const std::string& what) {
  analytics::LogEvent("e#organization_members_start_meeting_nopass_pop#" + what);
}

// Returns true if regular meetings, webinars and internal meetings are all blocked.
bool IsAllBookingBlocked() {
  // One kind that is not blocked is enough for booking to go ahead.
  return GetAbilityConfigItem("block-book-meeting", false) &&
         GetAbilityConfigItem("block-book-webinar-meeting", false) &&
         GetAbilityConfigItem("block-book-inner-meeting", false);
}

// Offers to request the permission, or to assign it if the user can edit the organization's members.
void ShowApplicationAlert(UIViewModel* view_model) {
  const bool can_assign = GetAbilityConfigItem("corpMember-edit", false);
  // The texts are title, content, positive button and negative button. The positive button acts on
  // the permission, and the negative one just acknowledges the alert.
  const AlertTexts texts{
      view_model->GetLocalizedString(kTitle), view_model->GetLocalizedString(can_assign ? kMayAssign : kMayApply),
      view_model->GetLocalizedString(can_assign ? kAssign : kApply), view_model->GetLocalizedString(kKnow)};
  // Captures only the flag, so a late press does not depend on the view model.
  const auto pressed = [can_assign](int button) {
    if (button == UIViewModel::kNegative) {
      VELMO_LOG(Trace) << "click negative";
      ReportAlert("know#click");
    } else if (button == UIViewModel::kPositive) {
      VELMO_LOG(Trace) << "click positive";
      // Assigning and requesting make the same model call; just the reported event differs.
      CallModel(models::pre_meeting::kApplyForBooking);
      ReportAlert(can_assign ? "assign#click" : "apply#click");
    }
  };
  MakeAlert(view_model, texts, pressed).setAlignment(0).SetContentLineSpace(kLineSpace).SetModal(true).Show();
  VELMO_LOG(Trace) << "show block schedule meeting alert; corpMemberEdit:" << can_assign;
}

void ShowRefusal(UIViewModel* view_model) {
  const std::string content = view_model->GetLocalizedString(kMayNotBook);
  // The empty last text leaves the negative button out. No callback is passed, so pressing the
  // remaining button is not reported.
  MakeAlert(view_model, {view_model->GetLocalizedString(kTitle), content, view_model->GetLocalizedString(kKnow), ""})
      .SetModal(true)
      .Show();
  VELMO_LOG(Trace) << "show block schedule meeting alert; content:" << content;
}

}  // namespace

void ConfirmRouterToInMeeting(std::shared_ptr<const framework::Context> context, const Variant* params) {
  // Without "join_params" nothing is opened and the analytics service keeps its meeting id.
  if (!params || !params->Has("join_params")) {
    VELMO_LOG(Trace) << "invalid params.";
    return;
  }
  VELMO_LOG(Trace) << "join meeting by params.";
  // A copy is needed, because `params` is constant and the origin is added below.
  Variant join = params->Get("join_params");
  join.Set("from_where", pages::kHome);
  // Must be read before `join` is moved into the page parameters.
  const uint64_t meeting_id = join.Get("meeting_item").GetUint64("meeting_id");
  auto* analytics = velmosdk::utils::service::GetAnalyticsService();
  // An id of 0 means that the item names no meeting, so it must not replace the id already set.
  // The service may also be null.
  if (meeting_id != 0 && analytics) analytics->SetMeetingId(std::to_string(meeting_id));
  framework::module::Navigator::Of(std::move(context), framework::PageStack::kWindow)
      .Push(pages::kInMeeting, std::move(join));
}

// Returns true if booking may go on. When it returns false, the user or the model has already been
// told, so the caller just stops.
bool CheckCanScheduleMeeting(UIViewModel* view_model) {
  if (!IsAllBookingBlocked()) return true;
  // No alert can be shown without a view model, so the model is told instead. This path returns
  // before the exposure is reported.
  if (!view_model) {
    CallModel(models::pre_meeting::kBookingBlockedWithoutView);
    VELMO_LOG(Trace) << "show block schedule meeting alert in other vm";
    return false;
  }
  CallModel(models::pre_meeting::kBookingBlockedAlertShown);
  const bool can_apply = GetUIControlConfigBool("pre-meeting", "apply_for_book_meeting", false);
  const bool is_new_home_page = IsQZHomePage();
  VELMO_LOG(Trace) << "can apply permission: " << can_apply << ", home page ui version4: " << is_new_home_page;
  // The alert with the request button needs both conditions; if either fails, the user gets a
  // plain refusal.
  if (can_apply && is_new_home_page) {
    ShowApplicationAlert(view_model);
  } else {
    ShowRefusal(view_model);
  }
  // Counts both kinds of alert, so the event does not tell which one was shown.
  ReportAlert("all#exposure");
  return false;
}

}  // namespace velmo_common::utils
