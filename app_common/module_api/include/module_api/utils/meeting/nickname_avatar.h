#pragma once

#include <string>

#include "module_api/export.h"

// The one or two characters that stand for a person without a picture. Main looper.
namespace velmo_common::utils {

// "*" when the nickname has no letter, digit or Chinese character.
VELMO_EXPORT std::string GetNicknameAvatar(const std::string& nickname);

// The newer rule alone: the last two Chinese characters, else the last two digits, else the initials of the first two
// words. False when it finds nothing; `out` is untouched then.
VELMO_EXPORT bool GetNewNicknameAvatar(const std::string& nickname, std::string* out);
VELMO_EXPORT bool GetNewNicknameEnglishAvatar(const std::string& nickname, std::string* out);  // the initials only

}  // namespace velmo_common::utils
