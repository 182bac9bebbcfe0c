#pragma once

#include "base/json.h"
#include "module_api/utils/foundation/variant.h"

// Reads the card with which a participant shares an app. Both the chat and the notifications show it.
namespace velmo_common::utils::app_card {

// Parses the card's "app_info", applies SafeUrl() to its "image", "icon", "night_icon" and "url", and removes the
// access rights, which a sender must not grant. Returns null if the JSON is missing or malformed.
Variant ParseAppInfo(const base::json::JsonValue& card);

}  // namespace velmo_common::utils::app_card
