/*
 * Shows two alerts to someone who is inviting others: one for invitees who could not be invited,
 * one about phone calls. Each alert is reported to analytics when it is shown and again when one
 * of its buttons is pressed. The button callbacks own copies of the properties or data and of the
 * browser adapter, so a press can be handled after the showing method has returned.
 */
#include "module_api/utils/join/invitee_alerts.h"

#include <map>
#include <utility>

#include "framework/models/help_links.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "utils/in_meeting/phone_alert.h"
#include "utils/web/external_urls.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;
using framework::UIViewModel;
using Properties = std::map<std::string, std::string>;

constexpr int kAlertType = 2;
constexpr int kUnavailableTitle = 0xE66D293C_id, kUnavailableContent = 0x0D3C554B_id;
constexpr int kLearnMore = 0x8EE4296D_id, kGotIt = 0x35108C28_id;

void ReportUnavailable(const char* event, Properties properties) {
  analytics::LogEventWithProperties(event, std::move(properties));
}

// Positive opens the help page and negative just closes; both are reported. Any other button
// value, such as a close, does nothing.
void OnUnavailableButton(int button, const Properties& properties, const UIViewModelBrowserFuncAdapter& adapter) {
  if (button == UIViewModel::kPositive) {
    const auto url = web::ToExternalUrl(ReadModelAnswer<std::string>(models::help_links::kGetInviteHelpUrl));
    // Opening needs both a URL and a browser function, but the click is reported below even if one
    // is missing.
    if (!url.empty() && adapter.open_in_browser) adapter.open_in_browser(url);
    ReportUnavailable("schedulemeetingpage_invitefail_null_learnmore_null_null_click", properties);
  } else if (button == UIViewModel::kNegative) {
    ReportUnavailable("schedulemeetingpage_invitefail_null_get_null_null_click", properties);
  }
}

}  // namespace

void ShowUnavailableInviteesAlert(UIViewModel& view_model, UnavailableAlertScene scene,
                                  Schedule::InviteUserType user_type, int total_count, int failed_count,
                                  UIViewModelBrowserFuncAdapter adapter) {
  if (failed_count <= 0) {
    VELMO_LOG(Notice) << "invalid unavilable count: " << failed_count;
    return;
  }
  // The success count is held at zero: 10 in total with 3 failed gives "7", while 2 in total with
  // 3 failed gives "0", not "-1".
  const Properties properties{
      {"is_host", user_type == Schedule::kInviteUserTypeHost ? "1" : "0"},
      {"success_num", std::to_string(total_count > failed_count ? total_count - failed_count : 0)},
      {"fail_num", std::to_string(failed_count)},
      {"scene", std::to_string(scene)}};
  const AlertTexts texts{GetLocalizedString(kUnavailableTitle),
                         FormatString(kUnavailableContent).Arg("count", failed_count).Str(),
                         GetLocalizedString(kLearnMore), GetLocalizedString(kGotIt)};
  const auto pressed = [properties, adapter](int button) { OnUnavailableButton(button, properties, adapter); };
  MakeAlert(&view_model, texts, pressed).SetType(kAlertType).SetTopMost(true).Show();
  ReportUnavailable("schedulemeetingpage_invitefail_null_null_null_null_explore", properties);
}

void ShowPstnAlert(UIViewModel& view_model, const Variant& data, UIViewModelBrowserFuncAdapter adapter) {
  PstnReport("meetingpage_invitepage_pstncalloutpage_pstnalert_null_null_explore", data.GetString("report_id"),
             /*clicked=*/false, /*positive=*/false);
  // The lambda copies `data`, because the caller's reference may be gone by the time a button is
  // pressed.
  pstn::ShowPhoneAlert(view_model, data, [data, adapter](int button) {
    PstnReport("meetingpage_invitepage_pstncalloutpage_pstnalert_button_null_click", data.GetString("report_id"),
               /*clicked=*/true, button == UIViewModel::kPositive);
    pstn::OpenPhoneAlertUrl(data, button, adapter.open_in_browser);
  });
}

// Despite its name, the "report_id" that ShowPstnAlert passes as `report_json` is parsed as a JSON
// object that holds the properties to report.
void PstnReport(const std::string& event, const std::string& report_json, bool clicked, bool positive) {
  const Variant fields = Variant::FromJsonStr(report_json);
  Properties properties{{"alert_type", fields.GetString("alert_type")}, {"user_type", fields.GetString("user_type")}};
  // Exposures carry no button type. With positive_type 3 and negative_type 5, a positive click
  // reports "3" and any other click "5".
  if (clicked)
    properties["button_type"] = std::to_string(fields.GetInteger(positive ? "positive_type" : "negative_type"));
  analytics::LogEventWithProperties(event, std::move(properties));
}

}  // namespace velmo
