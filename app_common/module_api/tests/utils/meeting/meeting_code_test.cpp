/*
 * Checks how meeting codes, URLs and subjects are formatted for display and for sharing in chat.
 * Display formatting groups the digits with spaces and can mask them, depending on the flags
 * passed in. Sharing uses dashes and a prefix if the settings ask for it, so those tests prepare
 * texts and switches through the client first.
 */
#include "module_api/utils/meeting/meeting_code.h"

#include <gtest/gtest.h>

#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"
#include "velmosdk/environment.h"

namespace velmo_common::utils {
namespace {

TEST(MeetingCode, IsGroupedAndMasked) {
  // Masking hides the last character of the first group, the whole middle and the first character
  // of the last group. For 10 digits, "123 456 7890" becomes "12* *** *890". A last group of one
  // digit is therefore hidden completely.
  const struct {
    std::string code, shown, masked;
  } cases[] = {
      {"123456789", "123 456 789", "12* *** *89"},
      {"1234567890", "123 456 7890", "12* *** *890"},
      {"12345678901", "123 4567 8901", "12* **** *901"},
      {"123456789012", "1234 5678 9012", "123* **** *012"},
      {"1234567890123", "1234 5678 9012 3", "123* **** **** *"},
      {" 123 456 789 ", "123 456 789", "12* *** *89"},
      {"12****789", "12* *** 789", "12* *** *89"},
      {"12 345 678", "12 345 678", "12 345 678"},  // This row and the following are not valid codes.
      {"123-456-789", "123-456-789", "123-456-789"},
      {"", "", ""},
  };
  platform_test::Client client;
  for (const auto& [code, shown, masked] : cases) {
    EXPECT_EQ(FormatMeetingCode(code, 0), shown);
    // Bit 0 of the flags turns masking on. Bit 1 has no effect on the code.
    EXPECT_EQ(FormatMeetingCode(code, 2), shown);
    EXPECT_EQ(FormatMeetingCode(code, 1), masked);
    EXPECT_EQ(FormatMeetingCode(code, 3), masked);
  }
  // The newest entry comes from the last row, whose code is empty.
  EXPECT_EQ(client.log.back().text, "invalid meeting code ");
}

TEST(MeetingCode, PatternCapturesEachGroup) {
  EXPECT_EQ(SelectMeetingCodePattern(11), "([0-9*]{3})([0-9*]{4})([0-9*]{4})");
  EXPECT_EQ(SelectMeetingCodePattern(12), "([0-9*]{4})([0-9*]{4})([0-9*]{4})");
  // Lengths without a grouping of their own get three groups of four and a remainder, which may be
  // empty.
  for (int length : {0, 8, 13}) {
    EXPECT_EQ(SelectMeetingCodePattern(length), "([0-9*]{4})([0-9*]{4})([0-9*]{4})([0-9*]*)");
  }
}

TEST(MeetingCode, HidesTheUrlAndSubstitutesTheDefaultSubject) {
  EXPECT_EQ(FormatMeetingUrl("https://m.example/1", 1), "https://m.example/1");
  EXPECT_EQ(FormatMeetingUrl("https://m.example/1", 2), "");
  EXPECT_EQ(FormatMeetingSubject("Plans", "Ann", "'s meeting", 0x40), "Plans");
  // 0xC0 adds bit 0x80 to the flags of the previous line, and that bit causes the substitution.
  EXPECT_EQ(FormatMeetingSubject("Plans", "Ann", "'s meeting", 0xC0), "Ann's meeting");
}

struct SharedCode : testing::Test {
  SharedCode() {
    framework::Resource::InitInstance();
    client.texts = {{0x298E5EEA_id, "#{app_name}: {meeting_code}"},
                    {0x5FB7737B_id, "Join {meeting_code}"},
                    {0x9A5774FC_id, "App"},
                    {0xDD7E21D7_id, "The Client"}};
  }
  platform_test::Client client;
};

TEST_F(SharedCode, UsesDashesIfTheAppsRecognizeCodes) {
  // A variable, because FormatShareMeetingCode() rewrites its argument with the separators it
  // chose.
  std::string code = "123 456 789";
  EXPECT_EQ(FormatMeetingCodeForParlo("123-456-789"), "123 456 789");
  EXPECT_EQ(FormatShareMeetingCode(code, "Other"), "Join 123 456 789");
  client.settings["parlo_im_identify_meeting.switch"] = true;
  EXPECT_EQ(FormatMeetingCodeForParlo("123456789"), "#App: 123-456-789");
  EXPECT_EQ(FormatShareMeetingCode(code, "Other"), "#Other: 123-456-789");
  EXPECT_EQ(code, "123-456-789");
}

TEST_F(SharedCode, PrefixFollowsTheServerConfiguration) {
  const auto share = [this](const char* config) {
    client.SetSwitch("meeting-ability", "parlo_format_meeting_code", config);
    return FormatMeetingCodeForParloSimplifiedChinese("123456789");
  };
  const std::string fixed = share("");
  // The built-in prefix takes 22 bytes, and nine digits with two dashes take 11.
  EXPECT_EQ(fixed.size(), 22 + 11u);
  EXPECT_EQ(fixed.substr(22), "123-456-789");
  EXPECT_EQ(share("{broken"), fixed);
  // Members of the wrong JSON type count as missing.
  EXPECT_EQ(share(R"({"support_multi_language": "true", "app_name": 1})"), fixed);
  // A configured name is put in front as it is, without "#" or a colon.
  EXPECT_EQ(share(R"({"app_name": "X"})"), "X123-456-789");
  // The localized form takes precedence over app_name, and the space in "The Client" is dropped.
  EXPECT_EQ(share(R"({"support_multi_language": true, "app_name": "X"})"), "#TheClient: 123-456-789");
  client.Answer(velmosdk::utils::version_util::IsSaasSdk, true);
  // Here the localized form replaces the built-in prefix, but a configured app_name still wins.
  EXPECT_EQ(share(""), "#TheClient: 123-456-789");
  EXPECT_EQ(share(R"({"app_name": "X"})"), "X123-456-789");
}

}  // namespace
}  // namespace velmo_common::utils
