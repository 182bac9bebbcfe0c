#pragma once

#include <string>

#include "module_api/utils/foundation/variant.h"

// Meeting passwords: four to six digits, or letters too where the server allows them. Main looper.
namespace velmo_common::utils {

std::string GenerateMeetingPassword();  // random digits

namespace meetingpassword {

bool MeetingPasswordEnLetterSwitch();  // English letters are allowed

// Regular expressions: of a whole password, and as {pattern: text} of a character that an input field refuses.
std::string GetMeetingPasswordCheckPattern(bool letters_allowed);
Variant GetMeetingPasswordFilterParam(bool letters_allowed);
void AddEnPWDConfigToParam(Variant* params);  // adds the latter, by the switch, to a field's parameters

}  // namespace meetingpassword
}  // namespace velmo_common::utils
