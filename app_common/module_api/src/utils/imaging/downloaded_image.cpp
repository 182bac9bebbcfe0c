/*
 * Names the local file for a downloaded image and derives a content type from a path, without
 * reading the file.
 */
#include "module_api/utils/imaging/downloaded_image.h"

#include <algorithm>

#include "util/convert.h"
#include "util/crypto.h"
#include "util/file.h"

namespace velmo_common::utils {
namespace {

bool HasJpegExtension(const std::string& path) {
  // Without a dot, rfind() returns npos, which substr() would reject with an exception. The
  // minimum turns it into the length and so into an empty extension.
  const std::string extension = util::convert::ToLower(path.substr(std::min(path.rfind('.'), path.size())));
  return extension == ".jpg" || extension == ".jpeg";
}

}  // namespace

std::string GenerateDownloadImagePath(const std::string& url, const std::string& folder) {
  return util::file::MakeFilePath(folder, util::crypto::Md5(url));
}

std::string GetImageContentType(const std::string& path) {
  // ".jpg" may stand anywhere, as in "a.jpg_small". The second test adds ".jpeg" and upper case
  // endings; everything else counts as PNG.
  return path.find(".jpg") != std::string::npos || HasJpegExtension(path) ? "image/jpeg" : "image/png";
}

}  // namespace velmo_common::utils
