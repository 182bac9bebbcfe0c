/*
 * Checks the time and duration formats used for meetings. The fixture supplies short unit texts
 * and a fixed time zone, so the expected strings depend neither on the machine nor on real
 * translations.
 */
#include "module_api/utils/meeting/meeting_time.h"

#include <gtest/gtest.h>

#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

// Resources and texts are set up before each test body runs, because the formatters build their
// output from them.
struct MeetingTime : testing::Test {
  MeetingTime() {
    framework::Resource::InitInstance();
    client.texts = {{0xE41F264C_id, "Y"}, {0x33C2F0AB_id, "M"}, {0x6D4F6D11_id, "D"},
                    {0x896C55CC_id, "h"}, {0xD8BD79CC_id, "m"}, {0xBA4DB9A0_id, "s"}};
    client.computer.time_zone = "Asia/Tokyo";
  }

  platform_test::Client client;
};

TEST_F(MeetingTime, UsesTheLocalTimeZone) {
  // Tokyo is nine hours ahead of UTC, so 00:07 becomes 09:07 on the same day.
  constexpr uint64_t kTime = 1709597222;  // 2024-03-05 00:07:02 UTC
  EXPECT_EQ(TimeStampFormat(kTime), "2024-03-05|09:07:02");
  EXPECT_EQ(TimeForBeganTimeFormat(kTime), "2024Y03M05D 09:07");
  EXPECT_EQ(TimeForBeganTimeFormatWithoutYear(kTime), "03M05D 09:07");
  EXPECT_EQ(TimeForMeetingFiles(kTime, true), "2024/03/05 09:07");
  EXPECT_EQ(TimeForMeetingFiles(kTime, false), "03/05 09:07");
}

TEST_F(MeetingTime, IsEmptyForOutOfRangeTimes) {
  for (uint64_t time : {~uint64_t{0}, uint64_t{1} << 50}) {
    // Joining the four results makes one comparison prove that each of them is empty.
    EXPECT_EQ(TimeStampFormat(time) + TimeForBeganTimeFormat(time) + TimeForBeganTimeFormatWithoutYear(time) +
                  TimeForMeetingFiles(time, true),
              "");
  }
}

// A unit is split only when its value exceeds 60: 3600 seconds are 60 minutes and stay "60m0s",
// while 3660 are 61 minutes and become "1h1m0s". Hours are not turned into days.
TEST_F(MeetingTime, DurationCarriesOverOnlyAboveSixty) {
  const std::pair<uint64_t, const char*> kDurations[] = {{0, "0s"},        {60, "60s"},       {61, "1m1s"},
                                                         {3600, "60m0s"},  {3601, "60m1s"},   {3660, "1h1m0s"},
                                                         {7200, "2h0m0s"}, {90061, "25h1m1s"}};
  for (const auto& [seconds, text] : kDurations) EXPECT_EQ(TimeForMeetingDuration(seconds), text);
}

}  // namespace
}  // namespace velmo_common::utils
