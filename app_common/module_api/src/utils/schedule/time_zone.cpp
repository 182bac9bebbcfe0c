/*
 * Checks and converts offsets written as a sign and HHMM, and looks up the current zone and named
 * zones through models. CalcUtcDiff computes only with text that CheckTimeZone accepts, and an
 * IANA name is turned into a Windows name before its offset is looked up.
 */
#include "module_api/utils/schedule/time_zone.h"

#include <cstdlib>
#include <string_view>

#include "framework/models/time_zone_names.h"
#include "framework/models/time_zones.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/text/number_text.h"
#include "module_api/utils/text/time_text.h"
#include "util/stringhelp.h"
#include "util/time.h"
#include "utils/foundation/one_of.h"

namespace velmo_common::utils {
namespace {

// Its length, five characters, is also the length CheckTimeZone demands.
constexpr char kDefaultTimeZone[] = "+0800";

// As the signed number HHMM.
constexpr int kWesternmostZone = -1200, kEasternmostZone = 1400;

constexpr int kValidMinutes[] = {0, 30, 45};

std::string FormatOffset(int64_t seconds) {
  return util::stringhelp::ReplaceAll(TimeStringFromTimeZoneOffset(seconds), ":", "");
}

}  // namespace

bool CheckTimeZone(const char* text) {
  // Null becomes an empty view, which fails the length test before zone[0] is read.
  const std::string_view zone = text ? text : "";
  if (zone.size() != std::string_view(kDefaultTimeZone).size() || (zone[0] != '+' && zone[0] != '-') ||
      zone.find_first_not_of("0123456789", 1) != std::string_view::npos) {
    return false;
  }
  const int hhmm = StringToInt32(text);
  // The sign goes before the remainder is taken, because -330 % 100 is -30 and would not be found
  // among the valid minutes.
  return hhmm >= kWesternmostZone && hhmm <= kEasternmostZone && IsOneOf(std::abs(hhmm) % 100, kValidMinutes);
}

bool CalcUtcDiff(const char* text, int& seconds) {
  if (!CheckTimeZone(text)) return false;
  const int hhmm = StringToInt32(text);
  // Division and remainder both keep the sign, so "-0330" gives (-3 * 60 - 30) * 60 = -12600.
  seconds = (hhmm / 100 * 60 + hhmm % 100) * 60;
  return true;
}

std::string GetTimeZoneTextByOffset(int seconds) { return FormatOffset(seconds); }

std::string GetCurrentTimeZoneText() {
  const auto zone = ReadModelAnswer<Variant>(models::time_zones::kGetCurrent);
  if (!zone.Has("time_zone_offset")) return kDefaultTimeZone;
  // The model's value is in minutes, whereas FormatOffset takes seconds.
  const int64_t minutes = StringToInt32(zone.GetString("time_zone_offset"));
  return FormatOffset(minutes * 60);
}

bool IanaToWinTimeZone(const std::string& iana_name, std::string& windows_name) {
  Variant result;
  if (!CallModel(models::time_zone_names::kIanaToWindows, VariantMap{{"iana_time_zone", iana_name}}, &result))
    return false;
  windows_name = result.GetString("win_time_zone");
  return true;
}

bool GetTimeZoneOffset(const std::string& iana_name, int64_t time, int& offset) {
  std::string windows_name;
  return IanaToWinTimeZone(iana_name, windows_name) && util::time::GetTimeZoneOffset(windows_name, time, offset);
}

}  // namespace velmo_common::utils
