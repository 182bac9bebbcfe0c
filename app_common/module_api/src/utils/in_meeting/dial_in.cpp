/*
 * Decides whether phone dial-in and its pay guide are shown, opens the phone alert and sends
 * dial-in analytics. Visibility and the PstnClick and PstnExpose reports depend on the dial-in
 * configuration, which is asked for again on each call. PstnReport and PstnNotifyReport instead
 * take their report info as JSON from the caller's data and meet in InternalPstnReport, which adds
 * the meeting type and sends the event.
 */
#include "module_api/utils/in_meeting/dial_in.h"

#include <map>
#include <utility>

#include "framework/models/dial_in.h"
#include "framework/models/in_meeting.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/meeting/meeting_type.h"
#include "util/stringhelp.h"
#include "utils/foundation/one_of.h"
#include "utils/in_meeting/phone_alert.h"

namespace velmo_common::utils::pstn {
namespace {

using framework::UIViewModel;
using Properties = std::map<std::string, std::string>;

// Values of "show_type".
constexpr int kHidden = 0;
constexpr int kShownWithPayGuide = 2;

constexpr int kStatusesWithoutPermission[] = {1, 3, 4};
constexpr int kDefaultMinFoldCount = 4;
constexpr int kDefaultMinPopupCount = 9;
constexpr int kCloseButtonType = 3;

// These are reported if there is no dial-in configuration.
constexpr int kDefaultPayType = 1;
constexpr char kDefaultUserType[] = "normaluser";
constexpr int kDefaultButtonType = 2;

// One row links a reporting scene to its two event names and to the place of its report info.
// PstnReport sends nothing for a scene that has no row, so a new scene needs one.
struct Scene {
  kPstnReportFrom id;
  const char* source;  // The member of the dial-in data that holds the report info.
  const char* click_event;
  const char* exposure_event;
};
constexpr Scene kScenes[] = {
    {kPstnReportFromInvitePage, "banner", "e#invite_page#notice_strip#click", "e#invite_page#notice_strip#exposure"},
    {kPstnReportFromCopyInvitation, "banner", "e#meeting_invite_page_replication_invite#notice_strip#click",
     "e#meeting_invite_page_replication_invite#notice_strip#exposure"},
    {kPstnReportFromSelectAudio, "banner", "e#meeting_select_audio#pstn_call_in_notice_strip#click",
     "e#meeting_select_audio#pstn_call_in_notice_strip#exposure"},
    {kPstnReportFromMeetingDetail, "alert", "e#meeting_detail#call_in_word#click",
     "e#meeting_detail#call_in_word#exposure"},
    {kPstnReportFromPopup, "alert", "e#call_in_word_pop_up#ok#click", "e#call_in_word_pop_up#all#exposure"},
    {kPstnReportFromSpecialMeetingPopup, "alert", "e#special_meeting_call_in_button_pop_up#ok#click",
     "e#special_meeting_call_in_button_pop_up#all#exposure"},
};

// Without a configuration the result is 0, so dial-in stays hidden and no pay guide is shown.
int GetShowType() {
  return GetMapValueOrDefault(AskModel<Variant>(models::dial_in::kGetDialInConfig), "show_type", kHidden);
}

// Takes its arguments by value, because the result callback may dispose of the alert that owns them.
void OnAlertButton(int button, Variant alert_data, UIViewModelBrowserFuncAdapter adapter) {
  // The callback gets true for the positive button and false for any other. The URL helper then
  // receives the button itself, whichever it was.
  if (adapter.result_callback) adapter.result_callback(button == UIViewModel::kPositive);
  OpenPhoneAlertUrl(alert_data, button, adapter.browser_callback);
}

void ReportWithConfiguration(const std::string& event, bool with_button) {
  Variant config;
  // If the call fails, the defaults replace the whole answer: a click then reports pay type 1,
  // "normaluser" and button type 2. A configuration that merely lacks `pay_type` reports 0
  // instead.
  if (!CallModel(models::dial_in::kGetDialInConfig, Variant::Null(), &config)) {
    config =
        VariantMap{{"pay_type", kDefaultPayType}, {"user_type", kDefaultUserType}, {"button_type", kDefaultButtonType}};
  }
  Properties properties{{"pstn_pay_type", std::to_string(GetMapValueOrDefault(config, "pay_type", 0))},
                        {"user_type", config.GetString("user_type")}};
  if (with_button) properties["button_type"] = std::to_string(GetMapValueOrDefault(config, "button_type", 0));
  analytics::LogEventWithProperties(event, std::move(properties));
}

std::string GetCurrentMeetingReportType() {
  const auto meeting = AskModel<Variant>(models::in_meeting::kGetMeetingInformation);
  const Variant& item = meeting["meeting_item"];
  // A nonzero result or a missing item gives "unknown", so the report still has a meeting type.
  return meeting.GetInt32("result") == 0 && !item.IsNull() ? GetReportMeetingTypeStrWith(item) : "unknown";
}

void InternalPstnReport(const std::string& event, const Variant* meeting_item, const std::string& report_info,
                        bool is_click, bool positive, bool closed) {
  // Empty info becomes an empty map and is still reported, but JSON of another kind, such as [1],
  // is logged and dropped.
  const Variant info = report_info.empty() ? VariantMap{} : Variant::FromJsonStr(report_info);
  if (!info.IsMap()) {
    VELMO_LOG(Warning) << "not map: " << report_info;
    return;
  }
  // A null `meeting_item` stands for the current meeting, whose type is then fetched from the
  // model.
  Properties properties{{"user_type", info.GetString("user_type")},
                        {"premeeting_meeting_type",
                         meeting_item ? GetReportMeetingTypeStrWith(*meeting_item) : GetCurrentMeetingReportType()}};
  if (is_click) {
    // Closing wins over the button: `closed` and `positive` both true give 3. Otherwise the type
    // comes from the info, under `positive_type` or `negative_type`.
    const int button_type = closed ? kCloseButtonType : info.GetInt32(positive ? "positive_type" : "negative_type");
    properties["button_type"] = std::to_string(button_type);
  }
  analytics::LogEventWithProperties(event, std::move(properties));
}

}  // namespace

bool IsAudioPstnVisible() { return GetShowType() != kHidden; }
bool ShouldShowPstnPayGuide() { return GetShowType() == kShownWithPayGuide; }

int GetPstnMinFoldCount() { return GetUIControlConfigInt("meeting", "pstn_min_fold_count", kDefaultMinFoldCount); }
int GetPstnMinPopupCount() { return GetUIControlConfigInt("meeting", "pstn_min_popup_count", kDefaultMinPopupCount); }

// The list names refusals, so status 1, 3 or 4 gives false and any other value, including one
// added later, gives true.
bool IsHasPstnPermission(velmosdk::kPstnInStatus status) { return !IsOneOf(status, kStatusesWithoutPermission); }

std::string ConcatGeneralTexts(const velmosdk::MeetingShareContent& content) {
  return util::stringhelp::Join(content.general_texts, "\n");
}

void ShowPstnAlert(UIViewModel& view_model, const Variant& alert_data, UIViewModelBrowserFuncAdapter adapter) {
  // The lambda keeps its own copies, so a button press does not depend on the caller's
  // `alert_data` still being alive.
  auto pressed = [alert_data, adapter = std::move(adapter)](int button) { OnAlertButton(button, alert_data, adapter); };
  ShowPhoneAlert(view_model, alert_data, std::move(pressed));
}

void PstnClick(const std::string& event, bool with_button) { ReportWithConfiguration(event, with_button); }
void PstnExpose(const std::string& event) { ReportWithConfiguration(event, /*with_button=*/false); }

void PstnNotifyReport(const Variant* data, bool is_click) {
  // Missing data still produces a report, with empty info and the type of the current meeting. A
  // click takes its button type from `positive_type`.
  InternalPstnReport(
      is_click ? "e#meeting_pstn_bubble_notification#button#click" : "e#meeting_pstn_bubble_notification#all#exposure",
      /*meeting_item=*/nullptr, data ? data->GetString("report_info") : "", is_click, /*positive=*/true,
      /*closed=*/false);
}

void PstnReport(const Variant* meeting_item, const Variant* pstn_data, kPstnReportFrom scene, bool is_click,
                bool positive, bool closed) {
  // Unlike PstnNotifyReport, this function sends nothing without data.
  if (!pstn_data) {
    VELMO_LOG(Warning) << "no permission";
    return;
  }
  for (const Scene& row : kScenes) {
    if (row.id != scene) continue;
    InternalPstnReport(is_click ? row.click_event : row.exposure_event, meeting_item,
                       pstn_data->Get(row.source).GetString("report_info"), is_click, positive, closed);
  }
}

}  // namespace velmo_common::utils::pstn
