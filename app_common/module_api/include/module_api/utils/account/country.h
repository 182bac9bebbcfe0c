#pragma once

#include <string>

namespace velmo_common::utils::country {

std::string GetCurrentCountryCodes();  // where the account was registered, as the service's pages name it: "df"

}  // namespace velmo_common::utils::country
