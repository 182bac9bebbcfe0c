#pragma once

#include <string>

#include "module_api/utils/foundation/variant.h"

// Reads the login policy that an administrator has configured for this device. Main thread only.
namespace velmo_common::utils::login {

// Returns null if `key` is not configured.
Variant GetLocalDeviceConfigValue(const std::string& key);

// These return `def` if `key` is not configured or has another type.
bool GetLocalDeviceConfigBool(const std::string& key, bool def);
std::string GetLocalDeviceConfigString(const std::string& key, const std::string& def);

// Returns the name of the login type that must come first, or `def` if there is none.
std::string GetLocalDeviceForceLoginType(const std::string& def);

// Returns the id of the corporation that this device is bound to, or an empty string if it is not bound.
std::string GetForcedAccountId();

}  // namespace velmo_common::utils::login
