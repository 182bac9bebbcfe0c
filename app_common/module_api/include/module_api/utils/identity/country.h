#pragma once

#include <string>

#include "module_api/export.h"

namespace velmo_common::utils::country {

VELMO_EXPORT std::string
GetCurrentCountryCodes();  // where the account was registered, as the service's pages name it: "df"

}  // namespace velmo_common::utils::country
