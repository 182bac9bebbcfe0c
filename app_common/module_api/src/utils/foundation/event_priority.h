#pragma once

#include <cstdint>

namespace velmo_common::utils {

// The highest priority, for subscribers that must not miss a logout. View models may hide
// models::authorization::kLoggedOut from subscribers with a lower priority.
constexpr uint32_t kBeforeViewModels = UINT32_MAX;

}  // namespace velmo_common::utils
