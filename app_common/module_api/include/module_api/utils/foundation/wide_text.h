#pragma once

#include <string>

namespace velmo_common::utils::system {

// For Windows calls. What is no proper UTF-8 becomes U+FFFD. The way back is util::stringhelp::UnicodeToUtf8.
std::u16string Utf8ToUnicode(const std::string& text);

}  // namespace velmo_common::utils::system
