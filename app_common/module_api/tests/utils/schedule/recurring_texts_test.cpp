/*
 * Checks the texts that describe a recurrence rule, from the full repeat description down to
 * single weekday and month names. The fixture gives the client short, distinct templates, so an
 * expected string shows which template was picked and how its placeholders were filled.
 * Descriptions are built from the rule's type, step and day mask, while the short texts take the
 * day from the begin time or directly from a mask.
 */
#include "module_api/utils/schedule/recurring_texts.h"

#include <gmock/gmock.h>

#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/schedule/day_names.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

using namespace velmosdk;

struct RecurringTexts : testing::Test {
  RecurringTexts() {
    framework::Resource::InitInstance();
    // The outer brackets come from the description template, which makes an empty description,
    // shown as <>, distinct from no text at all.
    client.texts = {
        {0xC488313D_id, "<{desc}>"},
        {0xA850F4B9_id, "daily"},
        {0x2CCE0150_id, "{number} days"},
        {0xAF421DF2_id, "weekly"},
        {0x4EB891A5_id, "{number} weeks"},
        {0xFD2CAD7F_id, "monthly"},
        {0xC2B15C91_id, "{number} months"},
        {0x423D71EF_id, "day"},
        {0x8E483EC3_id, "week"},
        {0x7DDC8591_id, "month"},
        {0xCDF48FEC_id, ","},
        {0x7BCAA96C_id, "workdays"},
        {0x5176F130_id, "weekend"},
        {0xC97BC973_id, "weekly {content}"},
        {0x5918FB1F_id, "{number} weeks {content}"},
        {0xB06A0DE4_id, "{number}."},
        {0x41493C1B_id, "#{seq}"},
        {0xE7DE19DF_id, "monthly {content}"},
        {0xFAE12173_id, "{number} months {content}"},
        {0xAE1FF889_id, "Su"},
        {0xF6CD2E61_id, "Mo"},
        {0x012C5573_id, "Tu"},
        {0x778DB164_id, "We"},
        {0x11945E41_id, "Th"},
        {0x7896BFAE_id, "Fr"},
        {0x7081EC46_id, "Sa"},
        {0xC6FBC722_id, "Monday"},
        {0x0BEE0953_id, "Thursday"},
        {0xF4DDB5E0_id, "every {content}"},
        {0xA082ACC5_id, "day {day}"},
        {0x45B3AFAE_id, "({content})"},
        {0x628B7DB0_id, "th"},
        {0xD437B77B_id, "never"},
    };
  }

  platform_test::Client client;
};

TEST_F(RecurringTexts, DescribeStoredRules) {
  // Built-in types bring their own step, so the 9 stored with types 0, 3 and 4 is ignored. A full
  // week becomes daily only at step 1; at step 2 the days are listed, starting on Monday with
  // Sunday last although Sunday is bit 0. Mask 0b0111111 holds the five workdays plus Sunday, so
  // it is listed rather than shortened to workdays. In 0x80000802 bit 1 is Monday and bit 11 is
  // the fifth week, giving #5Monday.
  const struct {
    int type, frequency, month_type;
    unsigned int step, days;
    const char* expected;
  } cases[] = {
      {0, 0, 0, 9, 127, "<daily>"},
      {5, 0, 0, 3, 0, "<3 days>"},
      {1, 0, 0, 1, 62, "<weekly workdays>"},
      {3, 0, 0, 9, 1, "<2 weeks Su>"},
      {5, 1, 0, 1, 127, "<daily>"},
      {5, 1, 0, 2, 127, "<2 weeks Mo,Tu,We,Th,Fr,Sa,Su>"},
      {5, 1, 0, 1, 0b1000001, "<weekly weekend>"},
      {5, 1, 0, 1, 0b0111111, "<weekly Mo,Tu,We,Th,Fr,Su>"},
      {5, 1, 0, 3, 0b1001001, "<3 weeks We,Sa,Su>"},
      {4, 0, 0, 9, 0x40000001, "<monthly 1.,31.>"},
      {5, 2, 1, 2, 0x80000802, "<2 months #5Monday>"},
      {5, 7, 0, 1, 1, "<>"},
  };
  for (const auto& c : cases) {
    const Variant rule = VariantMap{{"recurring_type", c.type},
                                    {"recurring_frequency", c.frequency},
                                    {"recurring_month_type", c.month_type},
                                    {"recurring_step", c.step},
                                    {"recurring_days", c.days}};
    EXPECT_EQ(GetRecurringRepeatDesc(&rule), c.expected);
  }
  EXPECT_EQ(GetRecurringRepeatDesc(nullptr), "");
  // Six entries do not make a week of seven, so no day is described, yet the outer template is
  // still applied, unlike for the null rule above.
  EXPECT_EQ(GetRecurringRepeatDesc({kRecurringTypeWeek, 0, false, 0, {}, {}, VariantArray(6, true)}, 1), "<>");
}

// A step of 1 has its own wording without a number; larger steps fill the number into the plural
// template. An unknown frequency gives empty texts.
TEST_F(RecurringTexts, FrequencyTextsNameTheUnitAndTheStep) {
  const struct {
    int frequency;
    const char *name, *every, *every_third;
  } cases[] = {
      {0, "day", "daily", "3 days"},
      {1, "week", "weekly", "3 weeks"},
      {2, "month", "monthly", "3 months"},
      {3, "", "", ""},
  };
  for (const auto& c : cases) {
    const auto frequency = kRecurringCustomFrequency(c.frequency);
    EXPECT_EQ(GetRecurringFrequencyText(frequency), c.name);
    EXPECT_EQ(GetRecurringFrequencyDesc(frequency, 1), c.every);
    EXPECT_EQ(GetRecurringFrequencyDesc(frequency, 3), c.every_third);
  }
}

TEST_F(RecurringTexts, ShortTextsNameTheDay) {
  const auto on_30_january_2025 = [](kRecurringType type) {
    // This moment is Thursday at 23:00 UTC, passed without a time zone of its own.
    return RecurringTimeParams(type, 1738278000, false, 0, {}, {}, {});
  };
  EXPECT_EQ(GetRecurringDetailTextWithBeginTime(on_30_january_2025(kRecurringTypeWeek)), "every Thursday");
  EXPECT_EQ(GetRecurringDetailTextWithBeginTime(on_30_january_2025(kRecurringTypeMonth)), "day 30");
  // With a begin time a rule that does not repeat reads never, whereas the variant that takes a
  // day mask returns an empty text for it.
  EXPECT_EQ(GetRecurringDetailTextWithBeginTime(on_30_january_2025(kRecurringTypeNone)), "never");
  EXPECT_EQ(GetRecurringSubTextWithBeginTime(on_30_january_2025(kRecurringTypeTwoWeeks)), "(Th)");
  EXPECT_EQ(GetRecurringSubTextWithBeginTime(on_30_january_2025(kRecurringTypeMonth)), "(30th)");
  EXPECT_EQ(GetRecurringSubTextWithBeginTime(on_30_january_2025(kRecurringTypeDay)), "");

  // Bits 1 and 4 are Monday and Thursday, but the text has room for one day and names the lowest.
  // In the monthly mask below, bit 4 means day 5.
  EXPECT_EQ(GetRecurringDetailTextWithDays(kRecurringTypeWeek, 0b10010), "every Monday");
  EXPECT_EQ(GetRecurringDetailTextWithDays(kRecurringTypeMonth, 0b10000), "day 5");
  EXPECT_EQ(GetRecurringDetailTextWithDays(kRecurringTypeNone, 1), "");
}

// Weekdays count from 0 to 6 and months from 1 to 12, so 7, -1, 0 and 13 are just past the ends.
// In the masks, bit 7 follows the last weekday and bit 31 follows day 31, which is bit 30.
TEST_F(RecurringTexts, ValuesOutsideTheTablesGiveEmptyTexts) {
  EXPECT_THAT(
      (std::vector{GetWeekDayText(7), GetFullWeakdayText(-1), GetFullWeakdayENText(7), GetMonthENShortText(0),
                   GetMonthENShortText(13), GetRecurringWeekDayText(1 << 7), GetRecurringMonthDayText(0x80000000),
                   GetRecurringText(kRecurringType(6)), GetUntilText(kUntilType(-1))}),
      testing::Each(""));
  EXPECT_EQ(GetMonthENShortText(12), "Dec");
  EXPECT_EQ(GetFullWeakdayENText(6), "Saturday");
}

}  // namespace
}  // namespace velmo_common::utils
