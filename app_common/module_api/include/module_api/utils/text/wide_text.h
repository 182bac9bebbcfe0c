#pragma once

#include <string>

#include "module_api/export.h"

// Converts strings for Windows API calls.
namespace velmo_common::utils::system {

// Converts UTF-8 to UTF-16. Invalid sequences become U+FFFD. The inverse is util::stringhelp::UnicodeToUtf8().
VELMO_EXPORT std::u16string Utf8ToUnicode(const std::string& text);

}  // namespace velmo_common::utils::system
