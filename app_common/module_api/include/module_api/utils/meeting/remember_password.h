#pragma once

#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Manages the join page's "remember password" option. Its state is a map stored in the meeting item under
// "auto_remember_password".
namespace velmo_common::utils {

// Sets the option in `item` from `collected`, the record of a meeting that the user has added to their meeting list.
VELMO_EXPORT void MakeCollectMeetingAutoRememberPassword(const Variant& collected, Variant& item);

// Replaces the option in `item` with the one in the `result` of a meeting query. Removes it if `result` has none.
VELMO_EXPORT void MakeAutoRememberPasswordWhenQueryFinish(const Variant& result, Variant& item);

// Returns the reason why the password cannot be remembered. Returns an empty string if there is no reason or the item's
// "need_auth" is false.
VELMO_EXPORT std::string GetAutoRememberPasswordDisableToast(const Variant& meeting_item);

// Clears the reason. Call it after showing the reason, so that it is shown only once.
VELMO_EXPORT void CleanAutoRememberPasswordDisableToast(Variant& meeting_item);

// Shows the reason in a toast. Returns false if there is none.
VELMO_EXPORT bool ShowAutoRememberPasswordDisableToastIfNeeded(framework::UIViewModel* view_model,
                                                               const Variant& meeting_item);

// These update the option. They return false if `meeting_item` is null or does not have it.
VELMO_EXPORT bool UpdateAutoRememberPasswordChecked(Variant* meeting_item, bool checked);
VELMO_EXPORT bool UpdateAutoRememberPasswordText(Variant* meeting_item, const std::string& password);

}  // namespace velmo_common::utils
