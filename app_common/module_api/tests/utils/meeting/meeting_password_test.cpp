/*
 * Checks the generated meeting passwords and the two regular expressions built for password input.
 * The check pattern must match a whole valid password, while the pattern put into the params finds
 * a character that is not permitted, so the two give opposite answers for the same text.
 */
#include "module_api/utils/meeting/meeting_password.h"

#include <gmock/gmock.h>

#include "framework/models/pre_meeting.h"
#include "testing/client.h"

namespace velmo_common::utils::meetingpassword {
namespace {

using testing::ContainsRegex;
using testing::MatchesRegex;
using testing::Value;

TEST(MeetingPassword, HasFourToSixDigits) {
  for (int i = 0; i < 100; ++i) {
    // The result differs from call to call, so the length and digit rules are checked on 100
    // samples.
    const std::string password = GenerateMeetingPassword();
    EXPECT_TRUE(password.size() >= 4 && password.size() <= 6) << password;
    EXPECT_EQ(password.find_first_not_of("0123456789"), std::string::npos) << password;
  }
}

TEST(MeetingPassword, AllowsLettersOnlyIfTheServerDoes) {
  platform_test::Client client;
  const std::tuple<const char*, bool, bool> kPasswords[] = {
      {"123", false, false}, {"1234", true, true},   {"123456", true, true},    {"1234567", false, false},
      {"12aZ", false, true}, {"12a-", false, false}, {"１２３４", false, false}};
  for (const bool letters_allowed : {false, true}) {
    client.Answer(models::pre_meeting::kGetPasswordRules, VariantMap{{"meeting_pwd_en_letter", letters_allowed}});
    // The old pattern must be replaced and the unrelated text kept.
    Variant params = VariantMap{{"pattern", "old"}, {"text", "t"}};
    AddEnPWDConfigToParam(&params);
    EXPECT_EQ(params["text"], "t");
    for (const auto& [password, as_digits, with_letters] : kPasswords) {
      EXPECT_EQ(Value(password, MatchesRegex(GetMeetingPasswordCheckPattern(letters_allowed))),
                letters_allowed ? with_letters : as_digits)
          << password;
    }
    // This pattern looks for a forbidden character: the letters in "12aZ" are found only while
    // letters are disallowed, but the hyphen below is found either way.
    EXPECT_EQ(Value("12aZ", ContainsRegex(params.GetString("pattern"))), !letters_allowed);
    EXPECT_THAT("12-4", ContainsRegex(params.GetString("pattern")));
  }
}

}  // namespace
}  // namespace velmo_common::utils::meetingpassword
