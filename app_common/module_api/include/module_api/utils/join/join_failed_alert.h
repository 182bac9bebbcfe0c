#pragma once

#include <functional>
#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils::join {

// Shows an alert that explains why the server refused a join. `json` describes the alert:
//
//   {error_code, title, content_list: [{text, font_size}], button_list: [{is_positive, text, action_id}],
//    url_info: {url, url_need_param}, report_param}
//
// `callback` may be empty. On each button press it receives true, the UIViewModel::AlertButton and the URL from
// `json`. If `json` is invalid, it is called immediately with false. Its last argument is always false.
//
// `options` may contain "show_close_button" (bool) and "is_windows_popup". If the latter is present, with any value,
// only the first content line is shown.
VELMO_EXPORT void ShowCommonJoinFailedAlert(
    const char* json, unsigned int length, const Variant* meeting_item, framework::UIViewModel* view_model,
    std::function<void(bool shown, int button, std::string url, bool)>&& callback, Variant options);

}  // namespace velmo_common::utils::join
