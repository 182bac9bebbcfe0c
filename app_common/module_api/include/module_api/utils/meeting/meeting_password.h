#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Meeting passwords: four to six digits, or letters too where the server allows them. Main looper.
namespace velmo_common::utils {

VELMO_EXPORT std::string GenerateMeetingPassword();  // random digits

namespace meetingpassword {

VELMO_EXPORT bool MeetingPasswordEnLetterSwitch();  // English letters are allowed

// Regular expressions: of a whole password, and as {pattern: text} of a character that an input field refuses.
VELMO_EXPORT std::string GetMeetingPasswordCheckPattern(bool letters_allowed);
VELMO_EXPORT Variant GetMeetingPasswordFilterParam(bool letters_allowed);
VELMO_EXPORT void AddEnPWDConfigToParam(Variant* params);  // adds the latter, by the switch, to a field's parameters

}  // namespace meetingpassword
}  // namespace velmo_common::utils
