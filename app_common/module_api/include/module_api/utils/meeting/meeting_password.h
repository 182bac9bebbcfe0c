#pragma once

#include <string>

namespace velmo_common::utils {

std::string GenerateMeetingPassword();  // four to six random digits

}  // namespace velmo_common::utils
