/*
 * Checks how timestamps become calendar fields, how zone names become offsets and how the clocks
 * advance. Conversions take either an explicit offset or the zone of the client's simulated
 * computer. The clocks belong to the client: SetClock sets them and Run moves them, except in real
 * time, where they follow the system.
 */
#include "util/time.h"

#include <gmock/gmock.h>

#include <cstdio>
#include <string>

#include "testing/client.h"
#include "windows/time.h"

namespace util::time {
namespace {

constexpr int64_t kHour = 3600;
constexpr int64_t kSummer = 1751371200;  // 1 July 2025, 12:00 UTC, a Tuesday
constexpr int64_t kWinter = 1735732800;  // 1 January 2025, 12:00 UTC, a Wednesday

// Prints the fields raw, without adding 1900 to the year or 1 to the month. The expected strings
// therefore show that MakeTimeZoneTime and MakeTime do not follow the usual std::tm convention.
std::string Text(const std::tm& time) {
  char text[64];
  std::snprintf(text, sizeof text, "%d-%02d-%02d %02d:%02d:%02d day %d", time.tm_year, time.tm_mon, time.tm_mday,
                time.tm_hour, time.tm_min, time.tm_sec, time.tm_wday);
  return text;
}

TEST(MakeTimeZoneTime, ReturnsFullYearAndOneBasedMonth) {
  // The offset is in seconds: 12:00 UTC minus 13 hours is 23:00 on the day before, here in the
  // year before. The unsigned seconds are read as signed, so the cast of -1 means the last second
  // of 1969. A sum that overflows, or a time before the year 1, gives the epoch, a Thursday (day
  // 4).
  struct {
    uint64_t seconds;
    int64_t offset;
    std::string text;
  } cases[] = {
      {kSummer, 0, "2025-07-01 12:00:00 day 2"},
      {kSummer, 8 * kHour, "2025-07-01 20:00:00 day 2"},
      {kWinter, -13 * kHour, "2024-12-31 23:00:00 day 2"},
      {static_cast<uint64_t>(-1), 0, "1969-12-31 23:59:59 day 3"},
      {253402300800, 0, "10000-01-01 00:00:00 day 6"},
      {static_cast<uint64_t>(INT64_MAX), kHour, "1970-01-01 00:00:00 day 4"},
      {static_cast<uint64_t>(INT64_MIN), 0, "1970-01-01 00:00:00 day 4"},
      {static_cast<uint64_t>(-70000000000), 0, "1970-01-01 00:00:00 day 4"},  // before the year 1
  };
  for (const auto& [seconds, offset, text] : cases) EXPECT_EQ(Text(MakeTimeZoneTime(seconds, offset)), text);
}

TEST(LocalTime, FollowsTheComputersZone) {
  platform_test::Client client;
  // Paris is two hours ahead of UTC in July and one in January, so noon becomes 14:00 or 13:00. An
  // unknown zone counts as UTC.
  struct {
    std::string zone;
    int64_t seconds;
    std::string text, c_text;
  } cases[] = {
      {"Europe/Paris", kSummer, "2025-07-01 14:00:00 day 2", "2025-07-01|14:00:00"},
      {"Europe/Paris", kWinter, "2025-01-01 13:00:00 day 3", "2025-01-01|13:00:00"},
      {"Asia/Kolkata", kWinter, "2025-01-01 17:30:00 day 3", "2025-01-01|17:30:00"},
      {"No/Where", kWinter, "2025-01-01 12:00:00 day 3", "2025-01-01|12:00:00"},
  };
  for (const auto& [zone, seconds, text, c_text] : cases) {
    client.computer.time_zone = zone;
    EXPECT_EQ(Text(MakeTime(seconds)), text) << zone;
    std::tm fields;
    EXPECT_EQ(windows::_localtime64_s(&fields, &seconds), 0);
    char shown[100];
    // These fields do follow the std::tm convention. strftime adds the 1900 and the 1 itself, so
    // both conversions must show the same date.
    std::strftime(shown, sizeof shown, "%Y-%m-%d|%H:%M:%S", &fields);
    EXPECT_EQ(shown, c_text) << zone;
  }
  // Times outside the supported range are refused with a nonzero result. The fields are
  // uninitialized before the call, so the -1 must have been written by it.
  for (int64_t seconds : {int64_t{-1}, int64_t{32535216000}, INT64_MAX}) {
    std::tm fields;
    EXPECT_NE(windows::_localtime64_s(&fields, &seconds), 0);
    EXPECT_EQ(fields.tm_year, -1);
  }
}

TEST(GetTimeZoneOffset, AcceptsOnlyWindowsZoneNames) {
  struct {
    std::string zone;
    int64_t time;
    int hours;
  } cases[] = {
      {"China Standard Time", kSummer, 8},
      {"Pacific Standard Time", kSummer, -7},
      {"Pacific Standard Time", kWinter, -8},
  };
  for (const auto& [zone, time, hours] : cases) {
    int offset = 0;
    EXPECT_TRUE(GetTimeZoneOffset(zone, time, offset)) << zone;
    EXPECT_EQ(offset, hours * kHour) << zone;
  }
  // A failed lookup must leave the caller's offset alone. Zone names such as Asia/Shanghai are
  // refused here, although the simulated computer's zone is set with names of that kind.
  int untouched = 5;
  for (const char* zone : {"", "Asia/Shanghai", "Nowhere Standard Time"}) {
    EXPECT_FALSE(GetTimeZoneOffset(zone, kSummer, untouched)) << zone;
  }
  EXPECT_EQ(untouched, 5);
}

TEST(Clock, AdvancesOnlyWithRunInTestTime) {
  platform_test::Client client;
  const uint64_t tick = GetTickTimestampMsec();
  EXPECT_GE(tick, kHour * 1000u);
  // Sets the local and the server clock, in milliseconds. After 1500 more they read 6500 and 8500,
  // and GetTimestamp drops the fraction, giving 6 seconds. The tick count ignores SetClock and
  // grows only by the 1500.
  client.SetClock(5'000, 7'000);
  client.Run(1'500);
  EXPECT_EQ(GetTimestampMsec(), 6'500u);
  EXPECT_EQ(GetTimestamp(), 6u);
  EXPECT_EQ(GetServerTimestampMsec(), 8'500u);
  EXPECT_EQ(GetTickTimestampMsec(), tick + 1'500);
}

TEST(Clock, FollowsTheSystemClockInRealTime) {
  { platform_test::Client().SetClock(5'000, 7'000); }
  platform_test::Client client(platform_test::Client::kRealTime);
  EXPECT_GT(GetTimestamp(), static_cast<uint64_t>(kSummer));  // the previous client's clock is not kept
  const uint64_t started = GetTickTimestampMsec();
  client.Run(2);
  EXPECT_GE(GetTickTimestampMsec(), started + 2);
}

}  // namespace
}  // namespace util::time
