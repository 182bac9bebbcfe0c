#pragma once

#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// The join page's offer to remember a meeting's password. It travels in the meeting item as "auto_remember_password".
namespace velmo_common::utils {

// For a meeting from the user's collection: `collected` is its record, `item` gets the offer.
VELMO_EXPORT void MakeCollectMeetingAutoRememberPassword(const Variant& collected, Variant& item);
// Once the meeting was queried: the offer of `result` takes the place of the item's. Without one the item loses its
// own.
VELMO_EXPORT void MakeAutoRememberPasswordWhenQueryFinish(const Variant& result, Variant& item);

// Why it can't be remembered; empty when it can. To be shown once: then it is cleaned.
VELMO_EXPORT std::string GetAutoRememberPasswordDisableToast(const Variant& meeting_item);
VELMO_EXPORT void CleanAutoRememberPasswordDisableToast(Variant& meeting_item);
// Shows it. False when there is nothing to tell.
VELMO_EXPORT bool ShowAutoRememberPasswordDisableToastIfNeeded(framework::UIViewModel* view_model,
                                                               const Variant& meeting_item);

// Both change the offer of an item that has one. False for an item without it, and for null.
VELMO_EXPORT bool UpdateAutoRememberPasswordChecked(Variant* meeting_item, bool checked);
VELMO_EXPORT bool UpdateAutoRememberPasswordText(Variant* meeting_item, const std::string& password);

}  // namespace velmo_common::utils
