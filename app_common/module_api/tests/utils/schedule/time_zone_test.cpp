/*
 * Checks the conversion between texts such as +0545 and offsets in seconds, then the lookups that
 * depend on the time zone models.
 */
#include "module_api/utils/schedule/time_zone.h"

#include <gmock/gmock.h>

#include "framework/models/time_zone_names.h"
#include "framework/models/time_zones.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

using platform_test::Map;

TEST(TimeZone, ConvertsBetweenValidTextsAndOffsets) {
  const std::pair<const char*, int> valid[] = {{"+0545", 20700}, {"+1400", 50400}, {"-1200", -43200},
                                               {"+0000", 0},     {"-0030", -1800}, {"-0930", -34200}};
  for (const auto& [text, offset] : valid) {
    int seconds = 1;
    EXPECT_TRUE(CalcUtcDiff(text, seconds));
    EXPECT_EQ(seconds, offset);
    EXPECT_EQ(GetTimeZoneTextByOffset(offset), text);
  }
  // The hours may run from -1200 to +1400, and +0820 is refused although it is well formed. A
  // refused text leaves the output at its starting 1.
  for (const char* text : {"+1430", "-1230", "+0820", "+0860", "00800", "+800", "+08:00", "+08.5", "+-100", ""}) {
    int seconds = 1;
    EXPECT_FALSE(CalcUtcDiff(text, seconds)) << text;
    EXPECT_EQ(seconds, 1);
  }
  EXPECT_FALSE(CheckTimeZone(nullptr));
}

TEST(TimeZone, AsksTheModels) {
  platform_test::Client client;
  int offset = 1;
  EXPECT_EQ(GetCurrentTimeZoneText(), "+0800");
  EXPECT_FALSE(GetTimeZoneOffset("Europe/Paris", 1751328000, offset));

  // The model gives minutes as text: 330 is five and a half hours, hence +0530.
  client.Answer(models::time_zones::kGetCurrent, Map(R"({"time_zone_offset": "330"})"));
  client.Answer(models::time_zone_names::kIanaToWindows, Map(R"({"win_time_zone": "Romance Standard Time"})"));
  EXPECT_EQ(GetCurrentTimeZoneText(), "+0530");
  EXPECT_TRUE(GetTimeZoneOffset("Europe/Paris", 1751328000, offset));
  // The moment asked about is 1 July 2025, so Paris is on summer time, at 7200 seconds instead of
  // 3600.
  EXPECT_EQ(offset, 7200);
  EXPECT_EQ(client.Calls(models::time_zone_names::kIanaToWindows).back()["iana_time_zone"], "Europe/Paris");
}

}  // namespace
}  // namespace velmo_common::utils
