#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/client_types.h"

// The alerts of the invite pages, with their analytics reports. Main thread only.
namespace velmo {

// Lets the caller decide how the alerts open a web page. Either callback may be empty. The alerts pass on only http and
// https URLs, and those that open a known application, such as "tel:" and "mailto:".
struct UIViewModelBrowserFuncAdapter {
  std::function<void(std::string url)> open_in_client;  // Not used by these alerts.
  std::function<void(std::string url)> open_in_browser;
};

// Identifies the page that shows the alert, for analytics only.
enum UnavailableAlertScene : int32_t {};

// Tells the organizer that `failed_count` people could not be invited, and offers a help page. Shows nothing unless
// `failed_count` is positive. `total_count` is for analytics only.
VELMO_EXPORT void ShowUnavailableInviteesAlert(framework::UIViewModel& view_model, UnavailableAlertScene scene,
                                               Schedule::InviteUserType user_type, int total_count, int failed_count,
                                               UIViewModelBrowserFuncAdapter adapter);

// Shows the alert that precedes a call to a phone number. `data` has "title", "content", "positive_text",
// "negative_text", "positive_url", "negative_url" and "report_id". A button's URL opens in the browser with the user
// logged in.
VELMO_EXPORT void ShowPstnAlert(framework::UIViewModel& view_model, const Variant& data,
                                UIViewModelBrowserFuncAdapter adapter);

// Reports an event of that alert. `report_json` is its "report_id". `positive` is ignored unless `clicked` is set.
VELMO_EXPORT void PstnReport(const std::string& event, const std::string& report_json, bool clicked, bool positive);

}  // namespace velmo
