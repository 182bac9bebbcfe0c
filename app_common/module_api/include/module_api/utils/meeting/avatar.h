#pragma once

#include <string>

#include "module_api/export.h"

// Locates users' avatar images. Main thread only.
namespace velmo_common::utils {

// Returns the URL of the local user's avatar, or an empty string if there is none.
VELMO_EXPORT std::string GetAvatar();

// Returns the path of the cache file for the avatar at `url`. Creates the cache folder, but not the file.
VELMO_EXPORT std::string GetAvatarImagePath(const std::string& url);

}  // namespace velmo_common::utils
