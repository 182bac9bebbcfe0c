#pragma once

#include <string>

#include "module_api/export.h"

// The user's calling area and country. Main thread only.
namespace velmo_common::utils::country {

// Returns the account's calling code without "+", for example "86". Falls back to the stored code, and then to an empty
// string.
VELMO_EXPORT std::string GetCurrentAreaCode();

// Sets the stored calling code to "+86".
VELMO_EXPORT void initDefaultAreaCode();

// Returns the country in which the account was registered, as the web pages name it. It is "df" until it is set.
VELMO_EXPORT std::string GetCurrentCountryCodes();

// Sets the result of GetCurrentCountryCodes() for the lifetime of the process. Ignores an empty code.
VELMO_EXPORT void setRegisterCountryCode(std::string code);

// Like setRegisterCountryCode(), and also saves the code in the user's settings. The saved code is not restored at
// start-up.
VELMO_EXPORT void SetDefaultCountryCode(const std::string& code);

// Saves the calling code to show by default, and makes it the stored calling code. Ignores an empty code.
VELMO_EXPORT void SetDefaultShowCountryCode(const std::string& code);

// Always returns "+86", regardless of SetDefaultShowCountryCode().
VELMO_EXPORT std::string GetDefaultShowCountryCode();

// `area_code` may have a leading "+".
VELMO_EXPORT bool IsHkRegion(const std::string& area_code);

VELMO_EXPORT bool IsJapanArea();

}  // namespace velmo_common::utils::country
