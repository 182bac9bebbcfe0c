/*
 * Checks how a recurrence rule's days move between a bit mask and the list of checked entries, how
 * the default days follow from the begin time, and how the end of a series is requested from the
 * pre-meeting model. In weekly masks bit 0 is Sunday, and in monthly date masks bit 0 is day 1. A
 * monthly mask by week keeps the weekday in bits 0 to 6 and the week from bit 7 up, with bit 31
 * set as well.
 */
#include "module_api/utils/schedule/recurring_rule.h"

#include <gmock/gmock.h>

#include "framework/models/pre_meeting.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/schedule/teamly_mail.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

using namespace velmosdk;
using platform_test::Map;
using testing::ElementsAre;

// 23:00 UTC on Thursday, 30 January 2025.
constexpr int64_t kBeginTime = 1738278000;

TEST(RecurringRule, StepListCountsFromOneAndIsAppended) {
  platform_test::Client client;
  framework::Resource::InitInstance();
  client.texts = {{0x4A8DFDB4_id, "every {content}"}};
  VariantArray list{Variant("kept")};
  GetRecurringStepList(0, list);
  GetRecurringStepList(2, list);
  EXPECT_THAT(list, ElementsAre("kept", Map(R"({"step": 1, "content": "every 1"})"),
                                Map(R"({"step": 2, "content": "every 2"})")));
}

// Each mask is expanded to a list, and that list must give the same mask back. For example,
// 0x80000108 has bits 3 and 8 set besides bit 31, which means Wednesday of the second week, so its
// list and its repeat info hold 2 and 3. An unknown month type still converts like the week form,
// but its repeat info is a single 0.
TEST(RecurringRule, MasksAndCheckedListsConvertBothWays) {
  const struct {
    kRecurringCustomFrequency frequency;
    kRecurringCustomMonthType month_type;
    unsigned int days;
    size_t list_size;
    std::vector<int64_t> teamly;
  } cases[] = {
      {kRecurringCustomFrequencyWeek, kRecurringCustomMonthTypeDate, 0b1001010, 7, {0b1001010}},
      {kRecurringCustomFrequencyMonth, kRecurringCustomMonthTypeDate, 0x40004001, 31, {0x40004001}},
      {kRecurringCustomFrequencyMonth, kRecurringCustomMonthTypeWeek, 0x80000108, 2, {2, 3}},
      {kRecurringCustomFrequencyMonth, kRecurringCustomMonthType(2), 0x80000082, 2, {0}},
      {kRecurringCustomFrequencyDay, kRecurringCustomMonthTypeDate, 0, 0, {0}},
  };
  platform_test::Client client;
  for (const auto& c : cases) {
    const Variant rule = VariantMap{{"recurring_type", 5},
                                    {"recurring_frequency", c.frequency},
                                    {"recurring_month_type", c.month_type},
                                    {"recurring_days", c.days}};
    VariantArray list;
    GetRecurringCheckedList(&rule, list);
    EXPECT_EQ(list.size(), c.list_size);
    EXPECT_EQ(GetCustomRecurringDays(c.frequency, c.month_type, list), c.days);
    EXPECT_EQ(GetCustomRepeatInfo(&rule), c.teamly);
    // One entry too many makes the list unusable, and the mask becomes 0 rather than being built
    // from the entries that fit.
    list.emplace_back(true);
    EXPECT_EQ(GetCustomRecurringDays(c.frequency, c.month_type, list), 0u);
  }
  EXPECT_TRUE(GetCustomRepeatInfo(nullptr).empty());
}

TEST(RecurringRule, AnAmbiguousMaskUsesTheFirstWeekAndTheLastWeekday) {
  VariantArray list = {"old"};
  GetRecurringCheckedList(kRecurringTypeDay, {}, {}, 127, list);
  EXPECT_THAT(list, ElementsAre("old"));
  // This call replaces the old content instead of appending. Bits 1 and 5 offer Monday and Friday,
  // bits 8 and 10 offer weeks 2 and 4, and the result takes week 2 and Friday.
  GetRecurringMonthWeekCheckedList(0b1010'0100010, list);
  EXPECT_THAT(list, ElementsAre(2, 5));
}

TEST(RecurringRule, BuiltInRulesRepeatOnTheBeginDayInTheirTimeZone) {
  const struct {
    kRecurringType type;
    bool has_time_zone;
    unsigned int days;
  } cases[] = {
      {kRecurringTypeDay, false, 127},       {kRecurringTypeWorkday, false, 62},
      {kRecurringTypeWeek, false, 1 << 4},   {kRecurringTypeTwoWeeks, true, 1 << 5},
      {kRecurringTypeMonth, false, 1 << 29}, {kRecurringTypeMonth, true, 1 << 30},
      {kRecurringTypeNone, false, 0},
  };
  platform_test::Client client;
  for (const auto& c : cases) {
    // The offset of 3600 is passed in every row but counts only with the flag. It moves 23:00 on
    // Thursday the 30th to midnight on Friday the 31st, so the bits become 5 and 30 instead of 4
    // and 29.
    EXPECT_EQ(GetRecurringDays({c.type, kBeginTime, c.has_time_zone, 3600, {}, {}, {}}), c.days) << c.type;
  }
  EXPECT_EQ(GetRecurringDefaultCheckedNum({{}, kBeginTime, false, 0, kRecurringCustomFrequencyMonth, {}, {}}), 29u);
}

TEST(RecurringRule, WeekOfTheMonthIsRightAcrossAClockChange) {
  platform_test::Client client;
  client.computer.time_zone = "America/New_York";
  Variant info;
  // New York clocks went forward on 9 March, so going back seven times 86400 seconds from here
  // lands at 23:30 on the 8th. By calendar date the 16th is the third Sunday, after the 2nd and
  // the 9th.
  GetWeekInfoInMonth(1742099400, false, 0, &info);  // 16 March 2025, 00:30
  EXPECT_EQ(info, Map(R"({"week_seq": 3, "weekday": 0})"));
  GetWeekInfoInMonth(kBeginTime, true, 3600, &info);
  EXPECT_EQ(info, Map(R"({"week_seq": 5, "weekday": 5})"));
}

TEST(RecurringRule, TheModelCalculatesTheEndAndAFailureIsReported) {
  platform_test::Client client;
  Variant rule = Map(R"({"until_type": 9, "until_date": 100, "until_times": 3})");
  int result = 0;
  EXPECT_EQ(GetUntilDateWithTimes(&rule, "zone", &result), 0);
  EXPECT_NE(result, 0);
  // The handler returns false but writes a result of 0, and the caller must receive that written
  // code.
  client.Answer(models::pre_meeting::kGetRecurringEnd, [](const Variant*, Variant* answer) {
    answer->Set("result", 0);
    return false;
  });
  GetUntilDateWithTimes(&rule, "zone", &result);
  EXPECT_EQ(result, 0);

  client.Answer(models::pre_meeting::kGetRecurringEnd,
                Map(R"({"result": 0, "until_date": 5000000000, "until_times": 7})"));
  client.calls.clear();
  EXPECT_EQ(GetUntilDateWithTimes(&rule, "zone", &result), 5000000000);
  EXPECT_EQ(result, 0);
  EXPECT_EQ(GetUntilTimesWithDate(&rule, "zone", nullptr), 7);
  EXPECT_EQ(GetUntilTimesWithDate(nullptr, "zone", &result), 0);
  EXPECT_NE(result, 0);
  // The rule's own until_type of 9 is replaced by 1 when counting by times and by 0 when ending on
  // a date, and the bound being asked for is sent as 0. The null rule adds no third call.
  EXPECT_THAT(
      client.Calls(models::pre_meeting::kGetRecurringEnd),
      ElementsAre(Map(R"({"until_type": 1, "until_date": 0, "until_times": 3, "creator_time_zone": "zone"})"),
                  Map(R"({"until_type": 0, "until_date": 100, "until_times": 0, "creator_time_zone": "zone"})")));
}

}  // namespace
}  // namespace velmo_common::utils
