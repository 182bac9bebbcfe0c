#pragma once

#include <string>

#include "module_api/export.h"

namespace velmo_common::utils::system {

// For Windows calls. What is no proper UTF-8 becomes U+FFFD. The way back is util::stringhelp::UnicodeToUtf8.
VELMO_EXPORT std::u16string Utf8ToUnicode(const std::string& text);

}  // namespace velmo_common::utils::system
