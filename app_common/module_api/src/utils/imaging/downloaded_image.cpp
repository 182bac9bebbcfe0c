#include "module_api/utils/imaging/downloaded_image.h"

#include "util/crypto.h"
#include "util/file.h"

namespace velmo_common::utils {

std::string GenerateDownloadImagePath(const std::string& url, const std::string& folder) {
  return util::file::MakeFilePath(folder, util::crypto::Md5(url));
}

}  // namespace velmo_common::utils
