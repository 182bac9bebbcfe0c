/*
 * Generates numeric meeting passwords and supplies the patterns for checking and filtering typed
 * ones. Whether letters are allowed comes from the password rules held by the pre-meeting model.
 */
#include "module_api/utils/meeting/meeting_password.h"

#include "framework/models/pre_meeting.h"
#include "module_api/utils/foundation/model_call.h"
#include "util/crypto.h"

namespace velmo_common::utils {

// The length is drawn once, as the start value of the loop.
std::string GenerateMeetingPassword() {
  std::string password;
  for (int left = util::crypto::GenerateRandomInt(4, 6); left > 0; --left) {
    // Digits are appended as text, so leading zeros survive: the draws 0, 4, 0, 7 give "0407".
    password += std::to_string(util::crypto::GenerateRandomIndex(10));
  }
  return password;
}

namespace meetingpassword {

bool MeetingPasswordEnLetterSwitch() {
  return ReadModelAnswer<Variant>(models::pre_meeting::kGetPasswordRules).GetBoolean("meeting_pwd_en_letter");
}

// The pattern has no anchors, so it limits the length only when matched against the whole text. A
// search would accept "1234567" because of its first six digits.
std::string GetMeetingPasswordCheckPattern(bool letters_allowed) {
  return letters_allowed ? "[0-9a-zA-Z]{4,6}" : "[0-9]{4,6}";
}

// Matches a single character that a password may not contain, such as the "a" in "12a4" when
// letters are not allowed. Its character set must stay the exact opposite of the one in the check
// pattern.
Variant GetMeetingPasswordFilterParam(bool letters_allowed) {
  return VariantMap{{"pattern", letters_allowed ? "[^0-9a-zA-Z]" : "[^0-9]"}};
}

// Overwrites only "pattern". The pointer must not be null, and the rules are read again on each
// call.
void AddEnPWDConfigToParam(Variant* params) {
  params->Set("pattern", GetMeetingPasswordFilterParam(MeetingPasswordEnLetterSwitch())["pattern"]);
}

}  // namespace meetingpassword
}  // namespace velmo_common::utils
