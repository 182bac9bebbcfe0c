#pragma once

#include <cstdint>
#include <ctime>

namespace windows {

// Converts a timestamp to local time. Uses the same zone as util::time::MakeTime(), but the C convention (years since
// 1900, months from 0), so the result suits strftime(). For a negative timestamp or one after the year 3000, returns an
// error and fills `out` with -1, which must not be formatted.
int32_t _localtime64_s(std::tm* out, const int64_t* seconds);

}  // namespace windows
