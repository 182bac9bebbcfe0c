#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/types.h"

namespace velmo_common::utils::message_detail_dialog {

// Converts a server message to the record that view models display: {error_code, is_empty, type, is_toast, title,
// content, buttons, is_single_button}. "is_empty" is true if the title or the content is empty. Each entry of "buttons"
// is {type, text, url, action_type, url_need_param}.
//
// The button of type "confirm" also sets "sure_title", "sure_action_type" and "sure_action_url", and the one of type
// "cancel" sets the same fields with the prefix "cancel_". A single button of any type sets both.
VELMO_EXPORT void GenerateMessageDetailDialogResult(const velmosdk::MessageDetailResult& message, Variant& record);

}  // namespace velmo_common::utils::message_detail_dialog
