#pragma once

#include <string>

namespace velmo_common::utils {

// Returns the full path of the running executable, even if it is longer than MAX_PATH.
std::u16string GetExecutablePath();

}  // namespace velmo_common::utils
