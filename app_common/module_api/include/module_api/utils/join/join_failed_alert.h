#pragma once

#include <functional>
#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils::join {

// Shows why the service refused a join, as its JSON text describes the alert: {error_code, title, content_list: [{text,
// font_size}], button_list: [{is_positive, text, action_id}], url_info: {url, url_need_param}, report_param}.
//
// `answered` must be given. It gets true, the button (UIViewModel::AlertButton) and the text's address at every press,
// and false at once when the text makes no alert. Its last argument is always false.
//
// `options`: "show_close_button" (bool), and "is_windows_popup", which shows the first line alone, whatever its value.
VELMO_EXPORT void ShowCommonJoinFailedAlert(
    const char* json, unsigned int length, const Variant* meeting_item, framework::UIViewModel* view_model,
    std::function<void(bool shown, int button, std::string url, bool)>&& answered, Variant options);

}  // namespace velmo_common::utils::join
