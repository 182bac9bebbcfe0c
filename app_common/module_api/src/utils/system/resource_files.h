#pragma once

#include <string>

#include "util/file.h"
#include "velmosdk/environment.h"

namespace velmo_common::utils {

// Returns the folder of the images and sounds that are installed with the client.
inline std::string GetRawResourceDirectory() {
  return util::file::MakeChildDirPath(velmosdk::utils::environment::GetResourceDirectory(), "raw");
}

}  // namespace velmo_common::utils
