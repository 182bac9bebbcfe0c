/*
 * Walks the Chinese calendar day by day from the lunar new year of 1901 to the end of 2099 and
 * checks that each date and weekday follows from the one before. Fixed tables then pin month
 * lengths, names and refused dates, which a consistent walk alone could not prove. A lunar month
 * has both a number, which a leap month shares with the month before it, and a position in the
 * year, which reaches 13 when there is a leap month.
 */
#include "module_api/utils/schedule/lunar_date.h"

#include <gmock/gmock.h>

#include <climits>
#include <vector>

#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"
#include "utils/schedule/lunar_new_years.h"

namespace velmo_common::utils::calendar {
namespace {

struct LunarCalendar : testing::Test {
  LunarCalendar() {
    framework::Resource::InitInstance();
    // The name lists are split at commas, and the empty second day entry must keep its place, or
    // day 3 would not be called third.
    client.texts = {{0x0D43AEA8_id, "1,2,3,4,5,6,7,8,9,10,11,12"},
                    {0x0C703F17_id, "first,,third,"},
                    {0xE149898F_id, "A,B,C,D,E,F,G,H,I,J"},
                    {0xECBD6F26_id, "a,b,c,d,e,f,g,h,i,j,k,l"},
                    {0xB15F5AE1_id, "x"},
                    {0xBC24FCFC_id, "x"},
                    {0xB582EA76_id, "leap "}};
  }

  platform_test::Client client;
};

TEST_F(LunarCalendar, EveryDayFollowsTheDayBefore) {
  ChineseDate before;
  // The weekday starts one day before the first tested date, because the loop advances it before
  // comparing.
  int leap_months = 0, position = 0, weekday = GetDayOfWeek(1901, 2, 18, kSolar);
  for (int year = 1901; year <= 2099; ++year) {
    for (int month = 1; month <= 12; ++month) {
      for (int day = 1; day <= GetDaysInMonth(year, month, kSolar); ++day) {
        if (year == 1901 && month * 100 + day < kLunarNewYears[0]) continue;
        const ChineseDate now = GetLunar({year, month, day});
        Date expected = before.date;
        if (month * 100 + day == kLunarNewYears[year - 1901]) {
          // Position counts leap months too, so the old year must have no month after it, whether
          // it ended at 12 or 13.
          ASSERT_EQ(GetDaysInMonth(expected.year, position + 1, kLunar), 0) << year;
          ASSERT_EQ(expected.day, GetDaysInMonth(expected.year, position, kLunar)) << year;
          expected = {year, 1, 1};
          position = 1;
        } else if (expected.day == GetDaysInMonth(expected.year, position, kLunar)) {
          const bool is_leap = now.month_name.rfind("leap ", 0) == 0;
          leap_months += is_leap;
          // A leap month repeats the number before it: in 2023 position 3 is month 2 again and
          // position 4 is month 3.
          expected = {expected.year, expected.month + !is_leap, 1};
          ++position;
        } else {
          ++expected.day;
        }
        ASSERT_EQ(std::tie(now.date.year, now.date.month, now.date.day),
                  std::tie(expected.year, expected.month, expected.day));
        weekday = (weekday + 1) % 7;
        ASSERT_EQ(GetDayOfWeek(year, month, day, kSolar), weekday);
        before = now;
      }
    }
  }
  EXPECT_EQ(leap_months, 73);
  // The walk would also pass if every weekday were shifted by the same amount; this Monday fixes
  // Sunday as 0.
  EXPECT_EQ(GetDayOfWeek(2024, 1, 1, kSolar), 1);
}

TEST_F(LunarCalendar, MonthLengthsMatchThePublishedCalendar) {
  // From the Hong Kong Observatory's Gregorian-Lunar Calendar Conversion Tables. A leap month is listed in its place.
  const std::pair<int, std::vector<int>> years[] = {
      {1901, {29, 30, 29, 29, 30, 29, 30, 29, 30, 30, 30, 29}},
      {2023, {29, 30, 29, 29, 30, 30, 29, 30, 30, 29, 30, 29, 30}},
      {2024, {29, 30, 29, 29, 30, 29, 30, 30, 29, 30, 30, 29}},
      {2025, {30, 29, 30, 29, 29, 30, 29, 30, 29, 30, 30, 30, 29}},
      {2033, {29, 30, 29, 29, 30, 29, 30, 29, 30, 30, 30, 29, 30}},
      {2099, {30, 30, 29, 30, 30, 29, 29, 30, 29, 29, 30, 29, 30}},
  };
  for (const auto& [year, published] : years) {
    std::vector<int> lengths;
    for (int position = 1; position <= 13; ++position) {
      if (const int days = GetDaysInMonth(year, position, kLunar)) lengths.push_back(days);
    }
    EXPECT_EQ(lengths, published) << year;
  }
}

TEST_F(LunarCalendar, NamesTheYearTheMonthAndTheDay) {
  // 21 January 2023 still belongs to lunar 2022, hence Ic, and its day 30 lies past the four
  // listed day names, so that part is empty.
  const std::pair<Date, const char*> cases[] = {
      {{2024, 2, 10}, "Ae/1/first"},      {{2023, 1, 21}, "Ic/12/"},     {{2023, 2, 22}, "Jd/2/third"},
      {{2023, 3, 22}, "Jd/leap 2/first"}, {{2023, 4, 20}, "Jd/3/first"}, {{2033, 12, 22}, "Jb/leap 11/first"},
  };
  for (const auto& [date, expected] : cases) {
    const ChineseDate lunar = GetLunar(date);
    EXPECT_EQ(lunar.year_name + "/" + lunar.month_name + "/" + lunar.day_name, expected);
  }
}

TEST_F(LunarCalendar, RejectsDatesThatDoNotExistOrAreOutOfRange) {
  const Date dates[] = {{1901, 2, 18}, {2100, 1, 1}, {2023, 2, 29},  {2023, 13, 1},
                        {2023, 1, 79}, {2023, 1, 0}, {INT_MIN, 1, 1}};
  for (const Date& date : dates) {
    EXPECT_EQ(GetLunar(date).date.year, 0);
    EXPECT_EQ(GetLunar(date).year_name, "");
  }
  // The lunar month here is a position: 2020 has a leap month and therefore a 13th month, 2021
  // does not.
  EXPECT_TRUE(IsDateValid({2020, 13, 30}, kLunar));
  EXPECT_FALSE(IsDateValid({2021, 13, 1}, kLunar));
  EXPECT_FALSE(IsDateValid({2100, 1, 1}, kLunar));
  EXPECT_TRUE(IsDateValid({2000, 2, 29}, kSolar));
  EXPECT_FALSE(IsDateValid({1900, 2, 29}, kSolar));
  EXPECT_FALSE(IsDateValid({2000, 1, 1}, DateType(2)));
  EXPECT_FALSE(IsLeapYear(2000, kLunar));
}

}  // namespace
}  // namespace velmo_common::utils::calendar
