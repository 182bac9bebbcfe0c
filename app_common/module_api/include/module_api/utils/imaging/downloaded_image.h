#pragma once

#include <string>

#include "module_api/export.h"

namespace velmo_common::utils {

// The file in `folder` to which the image of this address is downloaded: the same for the same address.
VELMO_EXPORT std::string GenerateDownloadImagePath(const std::string& url, const std::string& folder);

}  // namespace velmo_common::utils
