/*
 * Converts seconds since 1970 into a std::tm, answering EINVAL outside the accepted range.
 */
#include "windows/time.h"

#include <cerrno>
#include <cstring>

#include "util/time.h"

namespace windows {
namespace {

constexpr int64_t kEndOfYear3000 = 32535215999;  // 31 December 3000, 23:59:59 UTC

}  // namespace

int32_t _localtime64_s(std::tm* out, const int64_t* seconds) {
  if (*seconds < 0 || *seconds > kEndOfYear3000) {
    std::memset(out, -1, sizeof *out);
    out->tm_zone = nullptr;
    return EINVAL;
  }
  *out = util::time::MakeTime(*seconds);
  // std::tm counts years from 1900 and months from 0: March 2024 becomes 124 and 2.
  out->tm_year -= 1900;
  --out->tm_mon;
  return 0;
}

}  // namespace windows
