#pragma once

#include <functional>
#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/types.h"

// Joining a meeting by telephone (PSTN): availability, the dial-in alert and analytics. Main thread only.
namespace velmo_common::utils::pstn {

// ---- Availability ----

// These return false if there is no dial-in configuration.
VELMO_EXPORT bool IsAudioPstnVisible();
VELMO_EXPORT bool ShouldShowPstnPayGuide();

// These return how many dial-in numbers there must be before their list is collapsed, or moved into a pop-up.
VELMO_EXPORT int GetPstnMinFoldCount();
VELMO_EXPORT int GetPstnMinPopupCount();

VELMO_EXPORT bool IsHasPstnPermission(velmosdk::kPstnInStatus status);

// Returns the general texts of an invitation, one per line.
VELMO_EXPORT std::string ConcatGeneralTexts(const velmosdk::MeetingShareContent& content);

// ---- The alert ----

// Each callback may be empty.
struct UIViewModelBrowserFuncAdapter {
  std::function<void(bool positive)> result_callback;
  std::function<void()> second_callback;                  // Not called by ShowPstnAlert().
  std::function<void(std::string url)> browser_callback;  // Opens `url` in the system's browser.
};

// Shows an alert from `alert_data`: {title, content, positive_text, negative_text, positive_url, negative_url}. When
// the user responds, calls `result_callback`, and then `browser_callback` if the button has a URL. Only URLs on the
// service's own hosts get a login ticket. A URL is ignored unless it is http or https, or opens a known application,
// as "tel:" and "mailto:" do.
VELMO_EXPORT void ShowPstnAlert(framework::UIViewModel& view_model, const Variant& alert_data,
                                UIViewModelBrowserFuncAdapter adapter);

// ---- Analytics ----

enum kPstnReportFrom : int {
  kPstnReportFromInvitePage = 0,
  kPstnReportFromCopyInvitation = 1,
  kPstnReportFromSelectAudio = 2,
  kPstnReportFromMeetingDetail = 3,
  kPstnReportFromPopup = 4,
  kPstnReportFromSpecialMeetingPopup = 5,
};

// These report `event` with the pay type and user type of the dial-in configuration.
VELMO_EXPORT void PstnClick(const std::string& event, bool with_button);
VELMO_EXPORT void PstnExpose(const std::string& event);

// Reports that the dial-in bubble notification was clicked or shown. `data` may be null. Its "report_info" is a string
// with a JSON object.
VELMO_EXPORT void PstnNotifyReport(const Variant* data, bool is_click);

// Reports that a dial-in banner or pop-up was clicked or shown. `pstn_data` is {banner: {report_info}, alert:
// {report_info}}, where each "report_info" is an optional string with a JSON object. A null `meeting_item` means the
// current meeting. Reports nothing if `pstn_data` is null, the scene is unknown or the string is not a JSON object.
VELMO_EXPORT void PstnReport(const Variant* meeting_item, const Variant* pstn_data, kPstnReportFrom scene,
                             bool is_click, bool positive, bool closed);

}  // namespace velmo_common::utils::pstn
