#pragma once

#include <string>

#include "module_api/export.h"

// Pictures of people. Main looper.
namespace velmo_common::utils {

VELMO_EXPORT std::string GetAvatar();  // address of the local user's; empty when there is none
VELMO_EXPORT std::string GetAvatarImagePath(
    const std::string& url);  // the file that keeps it; its folder exists afterwards

}  // namespace velmo_common::utils
