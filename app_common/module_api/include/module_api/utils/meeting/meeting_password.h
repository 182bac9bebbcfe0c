#pragma once

#include <string>

#include "framework/value.h"

// Meeting passwords: four to six digits, or letters too where the server allows them. Main looper.
namespace velmo_common::utils {

std::string GenerateMeetingPassword();  // random digits

namespace meetingpassword {

bool MeetingPasswordEnLetterSwitch();  // English letters are allowed

// Regular expressions: of a whole password, and as {"pattern"} of a character that an input field refuses.
std::string GetMeetingPasswordCheckPattern(bool letters_allowed);
base::variant::Variant GetMeetingPasswordFilterParam(bool letters_allowed);
void AddEnPWDConfigToParam(base::variant::Variant* params);  // adds the latter, by the switch, to a field's parameters

}  // namespace meetingpassword
}  // namespace velmo_common::utils
