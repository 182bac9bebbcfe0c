/*
 * Validates dates and converts solar dates to Chinese lunar ones. The solar and lunar calendars
 * share DateInterface, which derives validity from the length of a month, and GetCalendar picks
 * one by type. GetLunar counts the days since the lunar New Year and then walks through the months
 * of that lunar year. The solar calendar has no state, while the lunar one is a single object that
 * caches name lists and fills the missing ones at each access.
 */
#include "module_api/utils/schedule/lunar_date.h"

#include <array>
#include <vector>

#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/process_singleton.h"
#include "util/stringhelp.h"
#include "utils/schedule/lunar_years.h"

namespace velmo_common::utils::calendar {
namespace {

constexpr int kMonthsInYear = 12;
constexpr int kFebruary = 2;
constexpr int kDaysInShortLunarMonth = 29;

// 1864 has the first of the ten heavenly stems and the first of the twelve earthly branches.
constexpr int kCycleStartYear = 1864;
constexpr int kStemCount = 10, kBranchCount = 12;

constexpr int kLeapMonthPrefix = 0xB582EA76_id;

// Each of these texts is a comma-separated list. The unnamed lists are only checked for being present.
constexpr std::array kNameListIds = {0x0D43AEA8_id, 0x0C703F17_id, 0xB15F5AE1_id,
                                     0xE149898F_id, 0xECBD6F26_id, 0xBC24FCFC_id};
// The values are positions in kNameListIds, where 2 and 5 are the unnamed lists. The two must be
// changed together.
enum NameList { kMonthNames = 0, kDayNames = 1, kStemNames = 3, kBranchNames = 4 };

class DateInterface {
 public:
  // Returns 0 if the month does not exist.
  virtual int GetDaysInMonth(int year, int month) const = 0;

  // A month that does not exist has 0 days, so no day can pass both tests.
  bool IsDateValid(const Date& date) const {
    return date.day >= 1 && date.day <= GetDaysInMonth(date.year, date.month);
  }

 protected:
  // Not virtual, so that SolarDate stays trivially destructible and can be constexpr; protected,
  // so that nobody deletes a calendar through this interface.
  ~DateInterface() = default;
};

class SolarDate final : public DateInterface {
 public:
  static bool IsLeapYear(int year) { return (year % 4 == 0 && year % 100 != 0) || year % 400 == 0; }

  int GetDaysInMonth(int year, int month) const override {
    constexpr int kDays[kMonthsInYear] = {31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
    if (month < 1 || month > kMonthsInYear) return 0;
    return kDays[month - 1] + (month == kFebruary && IsLeapYear(year));
  }

  int GetDaysInYear(int year) const { return GetDayOfYear({year, kMonthsInYear, 31}); }

  // Returns 1 for 1 January.
  int GetDayOfYear(const Date& date) const {
    // 1 March 2024 gives 1 + 31 + 29 = 61. The date is not validated here.
    int days = date.day;
    for (int month = 1; month < date.month; ++month) days += GetDaysInMonth(date.year, month);
    return days;
  }

  // Uses Zeller's congruence, which counts January and February as months 13 and 14 of the previous year.
  static int GetDayOfWeek(int64_t year, int64_t month, int64_t day) {
    if (month == 1 || month == kFebruary) {
      --year;
      month += kMonthsInYear;
    }
    const int64_t century = year / 100, rest = year % 100;
    // The `- 1` shifts the congruence so that 0 is Sunday. For 1 January 2024, the year is 2023
    // and the month 13: 23 + 5 + 5 - 40 + 36 + 1 - 1 = 29, and 29 % 7 = 1, a Monday. The sum can
    // be negative, and so can its remainder in C++, hence the added 7.
    const int64_t weekday = (rest + rest / 4 + century / 4 - 2 * century + 13 * (month + 1) / 5 + day - 1) % 7;
    return static_cast<int>(weekday < 0 ? weekday + 7 : weekday);
  }
};

constexpr SolarDate kSolarDate;

class LunarDate final : public DateInterface {
 public:
  // Loads the name lists that are still missing, because the texts may not have been available earlier.
  static const LunarDate& Get() {
    LunarDate& instance = ProcessSingleton<LunarDate>::Get();
    instance.configDatas();
    return instance;
  }

  // `position` counts the months in sequence, leap month included, so 13 exists only in a year
  // that has one. The table test comes first so that the other lookups see only years in the
  // table.
  int GetDaysInMonth(int year, int position) const override {
    if (!IsInTable(year) || position < 1 || position > kMonthsInYear + (GetLeapMonth(year) != 0)) return 0;
    return kDaysInShortLunarMonth + IsLongMonth(year, position);
  }

  ChineseDate BuildChineseDate(const Date& solar) const {
    if (!IsInTable(solar.year) || !kSolarDate.IsDateValid(solar)) return {};

    // Counts the days since the last New Year.
    int year = solar.year;
    // Zero on New Year's Day itself. A negative count means that the date still belongs to the
    // previous lunar year.
    int days = kSolarDate.GetDayOfYear(solar) - NewYearsDayOfYear(year);
    if (days < 0) {
      if (!IsInTable(--year)) return {};
      // `year` is now the previous one, so its length is added. For 20 January 2024, with New Year
      // on 22 January 2023, this is 20 + 365 - 22 = 363.
      days = kSolarDate.GetDayOfYear(solar) + kSolarDate.GetDaysInYear(year) - NewYearsDayOfYear(year);
    }
    // The walk ends only if the months of the year add up to more than `days`: a position past the
    // last month has length 0 and would not stop it.
    int position = 1;
    while (days >= GetDaysInMonth(year, position)) days -= GetDaysInMonth(year, position++);

    // The leap month follows the month whose number it repeats. With leap month 2, position 2 is
    // month 2, position 3 is leap month 2 and position 4 is month 3. The test for 0 keeps years
    // without a leap month from being shifted.
    const int leap_month = GetLeapMonth(year);
    const int month = leap_month != 0 && position > leap_month ? position - 1 : position;
    const bool is_leap_month = leap_month != 0 && position == leap_month + 1;
    // For 2024 this is 160, which selects stem 0 and branch 4.
    const int year_in_cycle = year - kCycleStartYear;

    ChineseDate result;
    result.date = {year, month, days + 1};
    result.year_name = Name(kStemNames, year_in_cycle % kStemCount) + Name(kBranchNames, year_in_cycle % kBranchCount);
    result.month_name = Name(kMonthNames, month - 1);
    if (is_leap_month && !result.month_name.empty()) result.month_name.insert(0, GetLocalizedString(kLeapMonthPrefix));
    result.day_name = Name(kDayNames, days);
    return result;
  }

 private:
  static int NewYearsDayOfYear(int year) {
    return kSolarDate.GetDayOfYear({year, GetNewYearMonth(year), GetNewYearDay(year)});
  }

  // Only empty lists are requested again; a list that has loaded is kept.
  void configDatas() {
    bool is_complete = true;
    for (size_t i = 0; i < names_.size(); ++i) {
      if (!names_[i].empty()) continue;
      names_[i] = util::stringhelp::Split(GetLocalizedString(kNameListIds[i]), ",");
      if (names_[i].empty()) is_complete = false;
    }
    if (!is_complete) VELMO_LOG(Notice) << "lunar date need config aagin";
  }

  // Gives "" for a list that has not loaded. A negative index becomes a huge size_t and gives ""
  // too.
  std::string Name(NameList list, size_t index) const { return index < names_[list].size() ? names_[list][index] : ""; }

  std::array<std::vector<std::string>, kNameListIds.size()> names_;
};

// Returns null for an unknown type.
const DateInterface* GetCalendar(DateType type) {
  if (type == kSolar) return &kSolarDate;
  return type == kLunar ? &LunarDate::Get() : nullptr;
}

}  // namespace

ChineseDate GetLunar(Date date) { return LunarDate::Get().BuildChineseDate(date); }

// For kLunar, `month` is the position in the year, leap month included, and not the month number
// that GetLunar returns.
int GetDaysInMonth(int year, int month, DateType type) {
  const DateInterface* calendar = GetCalendar(type);
  return calendar ? calendar->GetDaysInMonth(year, month) : 0;
}

bool IsDateValid(const Date& date, DateType type) {
  const DateInterface* calendar = GetCalendar(type);
  return calendar && calendar->IsDateValid(date);
}

int GetDayOfWeek(int year, int month, int day, DateType type) {
  return type == kSolar ? SolarDate::GetDayOfWeek(year, month, day) : 0;
}

bool IsLeapYear(int year, DateType type) { return type == kSolar && SolarDate::IsLeapYear(year); }

}  // namespace velmo_common::utils::calendar
