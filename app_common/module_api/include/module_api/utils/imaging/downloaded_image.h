#pragma once

#include <string>

#include "module_api/export.h"

namespace velmo_common::utils {

// Returns the file in `folder` that the image at `url` is downloaded to. The same URL always gives the same file.
VELMO_EXPORT std::string GenerateDownloadImagePath(const std::string& url, const std::string& folder);

// Returns "image/jpeg" if `path` contains ".jpg", or ends in ".jpg" or ".jpeg" in any case. Otherwise returns
// "image/png".
VELMO_EXPORT std::string GetImageContentType(const std::string& path);

}  // namespace velmo_common::utils
