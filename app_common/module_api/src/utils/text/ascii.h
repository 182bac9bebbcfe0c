#pragma once

namespace velmo_common::utils {

// Unlike std::isalnum(), this does not depend on the locale and accepts any char.
constexpr bool IsAsciiLetterOrDigit(char c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
}

}  // namespace velmo_common::utils
