#pragma once

#include <cstdint>

namespace velmo_common::utils {

constexpr int64_t kSecondsPerDay = 24 * 60 * 60;

}  // namespace velmo_common::utils
