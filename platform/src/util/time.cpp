/*
 * Provides tick counts, local and server time, and calendar fields. A nonzero test_tick means test
 * time, in which ticks and wall clocks all follow that one number; otherwise they follow the
 * steady clock and the system clock. SetWallClocks() stores only differences, so the clocks keep
 * running from the values it sets. Calendar functions get the zone's offset from ICU, add it to
 * the seconds and then split the sum as if it were UTC.
 */
#include "util/time.h"

#include <unicode/timezone.h>

#include <atomic>
#include <chrono>
#include <climits>
#include <memory>

#include "testing/stage.h"
#include "util/clock.h"

namespace util::time {
namespace {

constexpr uint64_t kMsPerSecond = 1000;
// Test time must not start at 0, because a test_tick of 0 means real time.
constexpr uint64_t kFirstTick = 60 * 60 * kMsPerSecond;
constexpr uint64_t kTestStart = 1735689600 * kMsPerSecond;  // 1 January 2025, 0:00 UTC
constexpr int kFirstYearOfTm = 1900;

std::atomic<uint64_t> test_tick{0};  // 0 in real time
// The offsets that SetWallClocks() adds to the wall clock. Unsigned wraparound lets them set a clock back.
std::atomic<uint64_t> local_shift{0}, server_shift{0};

template <class Clock>
uint64_t Milliseconds() {
  return std::chrono::duration_cast<std::chrono::milliseconds>(Clock::now().time_since_epoch()).count();
}

uint64_t WallClock() {
  // Reads the atomic once, so the check and the calculation use the same tick even if another
  // thread changes the clock. In test time, tick 3605000 is 5 seconds after kTestStart.
  uint64_t tick = test_tick;
  return tick ? kTestStart + (tick - kFirstTick) : Milliseconds<std::chrono::system_clock>();
}

// Returns the zone's standard offset and its additional daylight saving offset, in milliseconds. Treats an unknown zone
// as UTC.
std::pair<int32_t, int32_t> Offsets(const icu::TimeZone& zone, int64_t seconds) {
  int32_t raw = 0, daylight = 0;
  UErrorCode status = U_ZERO_ERROR;
  // The `false` says that the time is in UTC, not local to the zone. ICU expects milliseconds.
  zone.getOffset(static_cast<UDate>(seconds) * kMsPerSecond, false, raw, daylight, status);
  return U_SUCCESS(status) ? std::pair(raw, daylight) : std::pair(0, 0);
}

}  // namespace

void BeginClock(bool test_time) {
  test_tick = test_time ? kFirstTick : 0;
  local_shift = server_shift = 0;
}

bool IsTestTime() { return test_tick != 0; }

void AdvanceClock(uint64_t tick) {
  // In real time test_tick is 0, so calling this would switch to test time.
  if (tick > test_tick) test_tick = tick;
}

void SetWallClocks(uint64_t local_ms, uint64_t server_ms) {
  // Taken once and without the old shifts, so repeated calls do not add up. If it is 5000 and
  // `local_ms` is 2000, the shift wraps around to the equivalent of -3000, and adding it gives
  // 2000 again.
  uint64_t now = WallClock();
  local_shift = local_ms - now;
  server_shift = server_ms - now;
}

uint64_t GetTimestamp() { return GetTimestampMsec() / kMsPerSecond; }
uint64_t GetTimestampMsec() { return WallClock() + local_shift; }
uint64_t GetServerTimestamp(int clock_type) { return GetServerTimestampMsec(clock_type) / kMsPerSecond; }
uint64_t GetServerTimestampMsec(int clock_type) { return WallClock() + server_shift; }

uint64_t GetTickTimestampMsec() {
  uint64_t tick = test_tick;
  // Reads the steady clock in real time, so changes to the system clock do not move the ticks.
  return tick ? tick : kFirstTick + Milliseconds<std::chrono::steady_clock>();
}

std::tm MakeTime(uint64_t seconds) {
  std::unique_ptr<icu::TimeZone> zone(
      icu::TimeZone::createTimeZone(icu::UnicodeString::fromUTF8(platform_test::CurrentStage().computer.time_zone)));
  auto [raw, daylight] = Offsets(*zone, static_cast<int64_t>(seconds));
  // The cast keeps the division signed. With the unsigned constant, a negative offset such as
  // -18000000 would become a huge number instead of -18000.
  std::tm fields = MakeTimeZoneTime(seconds, (raw + daylight) / static_cast<int64_t>(kMsPerSecond));
  fields.tm_isdst = daylight != 0;
  return fields;
}

// Unlike the usual std::tm, the result has the full year and months from 1 to 12: second
// 1735689600 with offset 0 gives year 2025 and month 1. Times that cannot be represented give 1
// January 1970, 0:00.
std::tm MakeTimeZoneTime(uint64_t seconds, int64_t offset_seconds) {
  std::tm fields{};
  std::time_t shifted = 0;
  // Checks the sum for overflow before using it. The year limits keep the full year positive and
  // within an int once 1900 is added below.
  bool real = !__builtin_add_overflow(static_cast<int64_t>(seconds), offset_seconds, &shifted) &&
              gmtime_r(&shifted, &fields) && fields.tm_year > -kFirstYearOfTm &&
              fields.tm_year <= INT_MAX - kFirstYearOfTm;
  if (!real) {
    const std::time_t epoch = 0;
    gmtime_r(&epoch, &fields);
  }
  fields.tm_year += kFirstYearOfTm;
  ++fields.tm_mon;
  return fields;
}

bool GetTimeZoneOffset(const std::string& windows_zone, int64_t time, int& offset) {
  icu::UnicodeString id;
  UErrorCode status = U_ZERO_ERROR;
  icu::TimeZone::getIDForWindowsID(icu::UnicodeString::fromUTF8(windows_zone), nullptr, id, status);
  // ICU reports an unknown Windows name as an empty id and not as an error, so both are checked.
  // `offset` is then left unchanged.
  if (U_FAILURE(status) || id.isEmpty()) return false;
  std::unique_ptr<icu::TimeZone> zone(icu::TimeZone::createTimeZone(id));
  auto [raw, daylight] = Offsets(*zone, time);
  // Includes daylight saving time at `time`, in seconds east of UTC: "Pacific Standard Time" gives
  // -28800 in January and -25200 in July.
  offset = (raw + daylight) / static_cast<int>(kMsPerSecond);
  return true;
}

}  // namespace util::time
