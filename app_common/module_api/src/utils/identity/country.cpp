#include "module_api/utils/identity/country.h"

namespace velmo_common::utils::country {

std::string GetCurrentCountryCodes() { return "df"; }

}  // namespace velmo_common::utils::country
