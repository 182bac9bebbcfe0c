/*
 * Lengths of time in seconds, 64 bits wide so that products with them are too.
 */
#pragma once

#include <cstdint>

namespace velmo_common::utils {

constexpr int64_t kSecondsPerMinute = 60;
// 24 * 60 * 60 = 86400 seconds.
constexpr int64_t kSecondsPerDay = 24 * 60 * kSecondsPerMinute;

}  // namespace velmo_common::utils
