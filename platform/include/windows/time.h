#pragma once

#include <cstdint>
#include <ctime>

namespace windows {

// Local time in the zone of util::time::MakeTime, but in the C convention (years since 1900, months from 0), fit for
// strftime. Not 0, with `out` filled with -1, for stamps below 0 or after the year 3000: write no text then.
int32_t _localtime64_s(std::tm* out, const int64_t* seconds);

}  // namespace windows
