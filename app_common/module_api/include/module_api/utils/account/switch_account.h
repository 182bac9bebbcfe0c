#pragma once

#include <memory>
#include <string>

#include "framework/context.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Switching between the identities of one person: a personal account and accounts in corporations. Main thread only.
namespace velmo_common::utils::login {

// Starts a switch to the identity in `record`, by opening the guide page with it. The record needs an "auth_code", and
// a corporation identity also needs a "corp_id"; otherwise this only logs an error. `switch_scene` names the reason for
// the switch, unless the record already has one.
VELMO_EXPORT void SwitchAccount(const Variant* record, const std::string& switch_scene);

// Opens the page that lists the user's identities. Returns false if `switch_scene` is empty, or if the user may neither
// switch nor create an organization. The page receives `extra_data`, a map, to which this adds `switch_scene`. It
// receives neither if `extra_data` is null or the login module has no identity list yet.
VELMO_EXPORT bool GoToSwitchAccountPage(const std::string& switch_scene,
                                        std::shared_ptr<const framework::Context> context, Variant extra_data);

// Returns whether the identity list may be opened, and reports the click. Writes the list into `identity_cache`. If the
// user may not switch, sets `tip` to the reason, provided that there is one for the user's login type.
VELMO_EXPORT bool GetCanRouteToIdentityList(std::string& tip, Variant& identity_cache);

}  // namespace velmo_common::utils::login
