#pragma once

#include "framework/value.h"

// The join page's offer to remember a meeting's password. It travels in the meeting item as "auto_remember_password".
namespace velmo_common::utils {

// For a meeting from the user's collection: `collected` is its record, `item` gets the offer.
void MakeCollectMeetingAutoRememberPassword(const base::variant::Variant& collected, base::variant::Variant& item);
// Once the meeting was queried: the offer of `result` takes the place of the item's. Without one the item loses its
// own.
void MakeAutoRememberPasswordWhenQueryFinish(const base::variant::Variant& result, base::variant::Variant& item);

}  // namespace velmo_common::utils
