#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Generates and validates meeting passwords. A password has four to six characters: digits and, if the server allows
// them, letters. Main thread only.
namespace velmo_common::utils {

// Returns four to six random digits.
VELMO_EXPORT std::string GenerateMeetingPassword();

namespace meetingpassword {

// Returns whether the server allows ASCII letters in passwords.
VELMO_EXPORT bool MeetingPasswordEnLetterSwitch();

// Returns a regular expression that must match the whole password.
VELMO_EXPORT std::string GetMeetingPasswordCheckPattern(bool letters_allowed);

// Returns {pattern: string}, where the regular expression matches a character that an input field must reject.
VELMO_EXPORT Variant GetMeetingPasswordFilterParam(bool letters_allowed);

// Adds the "pattern" of GetMeetingPasswordFilterParam() to an input field's `params`, allowing letters according to
// MeetingPasswordEnLetterSwitch(). `params` must not be null.
VELMO_EXPORT void AddEnPWDConfigToParam(Variant* params);

}  // namespace meetingpassword
}  // namespace velmo_common::utils
