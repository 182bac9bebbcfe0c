#pragma once

#include <string>

#include "framework/resource_provider.h"
#include "framework/string_formatter.h"
#include "module_api/export.h"

namespace velmo {
using namespace framework::literals;
}

namespace velmo_common::utils {

using namespace framework::literals;

// These return the string `string_id` in the client's language, or an empty string if the id is unknown or
// framework::Resource is not initialized. Declare each id as a constant beside the code that uses it:
//
//   constexpr int kContent = 0xDF5B367F_id;
//   FormatString(kContent).Arg("app_name", name).Str();
VELMO_EXPORT std::string GetLocalizedString(int string_id);
VELMO_EXPORT framework::StringFormatter FormatString(int string_id);

}  // namespace velmo_common::utils
