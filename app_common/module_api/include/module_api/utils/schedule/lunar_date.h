#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"

// The Gregorian and the Chinese lunar calendar. Lunar dates cover the years 1901 to 2099. Main thread only.
namespace velmo_common::utils::calendar {

enum DateType : int32_t { kSolar = 0, kLunar = 1 };

struct Date {
  int32_t year = 0;
  int32_t month = 0;
  int32_t day = 0;
  int32_t reserved = 0;
};

struct ChineseDate {
  // A leap month has the number of the month that it follows.
  Date date;

  int32_t reserved = 0;

  // The traditional names, from the localized texts. The name of a leap month has a prefix.
  std::string year_name;
  std::string month_name;
  std::string day_name;

  std::string reserved_name;
};

// Converts a Gregorian date from 19 February 1901 to 31 December 2099. Returns an empty ChineseDate if `date` is
// outside that range or does not exist.
VELMO_EXPORT ChineseDate GetLunar(Date date);

// Returns 0 if the month does not exist. A lunar `month` is a position in its year: 1 to 12, or to 13 in a year with a
// leap month.
VELMO_EXPORT int GetDaysInMonth(int year, int month, DateType type);

// Lunar months are positions, as for GetDaysInMonth(), so don't pass the date of a ChineseDate.
VELMO_EXPORT bool IsDateValid(const Date& date, DateType type);

// Returns 0 (Sunday) to 6. Always returns 0 for a lunar date.
VELMO_EXPORT int GetDayOfWeek(int year, int month, int day, DateType type);

// Always returns false for a lunar year.
VELMO_EXPORT bool IsLeapYear(int year, DateType type);

}  // namespace velmo_common::utils::calendar
