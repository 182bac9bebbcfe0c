#pragma once

#include <string>

#include "module_api/export.h"

// Reads the Windows clipboard.
namespace velmo_common::utils::system {

// Returns an empty string if the clipboard holds no text or another program has it open.
VELMO_EXPORT std::u16string GetTextFromClipBoard();

}  // namespace velmo_common::utils::system
