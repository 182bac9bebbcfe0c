#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/types.h"

namespace velmo_common::utils::message_detail_dialog {

// Converts a server message to the record that view models display: {error_code, is_empty, type, is_toast, title,
// content, buttons, is_single_button}. Each button adds title, action_type and action_url, prefixed with "sure_" or
// "cancel_". A single button appears under both prefixes. Fields that the message lacks are omitted.
VELMO_EXPORT void GenerateMessageDetailDialogResult(const velmosdk::MessageDetailResult& message, Variant& record);

}  // namespace velmo_common::utils::message_detail_dialog
