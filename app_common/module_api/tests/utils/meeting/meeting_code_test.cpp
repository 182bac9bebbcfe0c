#include "module_api/utils/meeting/meeting_code.h"

#include <gtest/gtest.h>

#include "testing/client.h"

namespace velmo_common::utils {
namespace {

TEST(MeetingCode, IsShownInGroups) {
  struct {
    std::string code, shown, masked;
  } const cases[] = {
      {"123456789", "123 456 789", "12* *** *89"},
      {"1234567890", "123 456 7890", "12* *** *890"},
      {"12345678901", "123 4567 8901", "12* **** *901"},
      {"123456789012", "1234 5678 9012", "123* **** *012"},
      {"1234567890123", "1234 5678 9012 3", "123* **** **** *"},
      {" 123 456 789 ", "123 456 789", "12* *** *89"},
      {"12****789", "12* *** 789", "12* *** *89"},
      {"12 345 678", "12 345 678", "12 345 678"},  // no meeting codes
      {"123-456-789", "123-456-789", "123-456-789"},
      {"", "", ""},
  };
  platform_test::Client client;
  for (const auto& [code, shown, masked] : cases) {
    EXPECT_EQ(FormatMeetingCode(code, 0), shown);
    EXPECT_EQ(FormatMeetingCode(code, 2), shown);
    EXPECT_EQ(FormatMeetingCode(code, 1), masked);
    EXPECT_EQ(FormatMeetingCode(code, 3), masked);
  }
  EXPECT_EQ(client.log.back().text, "invalid meeting code ");
}

}  // namespace
}  // namespace velmo_common::utils
