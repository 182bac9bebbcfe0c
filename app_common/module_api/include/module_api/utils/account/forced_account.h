#pragma once

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// An administrator can bind a device to one corporation. These checks detect a login that breaks the binding.
// They all return false on a device that is not bound. Main thread only.
namespace velmo_common::utils::login {

// Returns true if the "corp_id" of a pending authorization names another corporation.
VELMO_EXPORT bool IsAuthorizingCorpInvalid(const Variant* authorization);

// Returns true if the "corp_detail" of a login result is an empty array, so that the user has no corporation at all.
VELMO_EXPORT bool IsLoginingCorpInvalid(const Variant* login_result);

// Returns true if the "app_id" of the user's profile is not the bound corporation's id. Returns false if the profile
// cannot be read.
VELMO_EXPORT bool IsCurrentProfileCorpInvalid();

// Tells the user that only accounts of the bound corporation may log in on this device.
VELMO_EXPORT void ShowAlertIsNotAllowedCorpLogin(framework::UIViewModel* view_model);

}  // namespace velmo_common::utils::login
