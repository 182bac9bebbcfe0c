#pragma once

#include <string>

namespace velmo_common::utils {

std::u16string GetExecutablePath();  // of the running program, however long it is

}  // namespace velmo_common::utils
