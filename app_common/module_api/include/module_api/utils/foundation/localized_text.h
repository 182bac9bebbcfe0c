#pragma once

#include <string>

#include "framework/resource_provider.h"
#include "framework/string_formatter.h"

namespace velmo {
using namespace framework::literals;
}

namespace velmo_common::utils {

using namespace framework::literals;

// Texts of the client by id, in its language; empty for an unknown id. Ids are constants beside the code that shows the
// text: constexpr int kTitle = 0xDF5B367F_id;
//
//   GetLocalizedString(kTitle)
//   FormatString(kContent).Arg("app_name", name).Str()
std::string GetLocalizedString(int string_id);
framework::StringFormatter FormatString(int string_id);

}  // namespace velmo_common::utils
