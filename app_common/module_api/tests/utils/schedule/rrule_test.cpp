/*
 * Checks the conversion of a rule map to an iCalendar recurrence string, including the order of
 * its components and which bad values are dropped. An unknown type or frequency fails and leaves
 * the output as it was.
 */
#include "module_api/utils/schedule/rrule.h"

#include <gmock/gmock.h>

#include "testing/client.h"

namespace velmo_common::utils {
namespace {

TEST(Rrule, WritesTheComponentsInOrder) {
  // Weekdays count from 1 for Sunday, so 2 and 4 become MO and WE. Values outside 1 to 7
  // disappear, while order and duplicates stay; a component with no usable value is left out.
  const std::pair<const char*, const char*> cases[] = {
      {R"({"recurring_type": 2, "interval": 2, "days_of_week": [2, 4], "until_type": 0, "until_date": 1738252800})",
       "FREQ=WEEKLY;INTERVAL=2;BYDAY=MO,WE;UNTIL=20250131T000000"},
      {R"({"recurring_type": 0, "until_type": 1, "until_times": 10})", "FREQ=DAILY;INTERVAL=1;COUNT=10"},
      {R"({"recurring_type": 1, "days_of_week": [4, 2, 9, 4, -1], "until_type": 2})",
       "FREQ=WEEKLY;INTERVAL=1;BYDAY=WE,MO,WE"},
      {R"({"recurring_type": 4, "days_of_week": [0], "days_of_month": [], "set_positions": 1, "until_type": 2})",
       "FREQ=MONTHLY;INTERVAL=1"},
      {R"({"recurring_type": 5, "recurring_frequency": 2, "days_of_week": [1, 7], "days_of_month": [-1, 3],
           "months_of_year": [4], "weeks_of_year": [5], "days_of_year": [6], "set_positions": [2], "until_type": 2})",
       "FREQ=MONTHLY;INTERVAL=1;BYDAY=SU,SA;BYMONTHDAY=-1,3;BYMONTH=4;BYWEEKNO=5;BYYEARDAY=6;BYSETPOS=2"},
      {R"({"recurring_type": 5, "recurring_frequency": 3})", nullptr},
      {R"({"recurring_type": -1})", nullptr},
  };
  platform_test::Client client;
  // The end date is written in local time: 16:00 UTC on 30 January is midnight on the 31st in
  // Shanghai.
  client.computer.time_zone = "Asia/Shanghai";
  for (const auto& [json, expected] : cases) {
    Variant rule = platform_test::Map(json), out = "unchanged";
    EXPECT_EQ(GetRecurrenceRuleString(rule, &out), expected != nullptr);
    EXPECT_EQ(out, expected ? expected : "unchanged");
  }
  EXPECT_EQ(GetTimezoneICSDate(1738252800 + 249, -3600), "20250130T150409");
}

}  // namespace
}  // namespace velmo_common::utils
