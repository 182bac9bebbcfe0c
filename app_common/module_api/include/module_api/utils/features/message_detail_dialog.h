#pragma once

#include "module_api/utils/foundation/variant.h"
#include "velmosdk/types.h"

namespace velmo_common::utils::message_detail_dialog {

// A message of the server as the record from which view models show it: {error_code, is_empty, type, is_toast, title,
// content, buttons, is_single_button}, and title, action_type and action_url of its two buttons behind "sure_" and
// "cancel_". A message's only button stands under both; what a message doesn't have isn't there.
void GenerateMessageDetailDialogResult(const velmosdk::MessageDetailResult& message, Variant& record);

}  // namespace velmo_common::utils::message_detail_dialog
