#pragma once

#include <string>

#include "module_api/export.h"

namespace velmo_common::utils::system {

VELMO_EXPORT std::u16string
GetTextFromClipBoard();  // empty when there is none, or while another program holds the clipboard

}  // namespace velmo_common::utils::system
