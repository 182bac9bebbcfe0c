#pragma once

#include <string>

#include "module_api/export.h"

// Picks the one or two characters that are shown in place of a user's avatar image. Main thread only.
namespace velmo_common::utils {

// Returns the result of GetNewNicknameAvatar() if that is enabled and succeeds, and otherwise falls back to an older
// rule. Returns "*" if the nickname has no ASCII letter, digit or Chinese character.
VELMO_EXPORT std::string GetNicknameAvatar(const std::string& nickname);

// Takes the last two Chinese characters if there are any, otherwise the initials of the first two words, and otherwise
// the last two digits. Returns false and leaves `out` unchanged if there are none of these.
VELMO_EXPORT bool GetNewNicknameAvatar(const std::string& nickname, std::string* out);

// Like GetNewNicknameAvatar(), but considers only the initials.
VELMO_EXPORT bool GetNewNicknameEnglishAvatar(const std::string& nickname, std::string* out);

}  // namespace velmo_common::utils
