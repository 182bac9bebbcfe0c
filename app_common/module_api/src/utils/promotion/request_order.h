#pragma once

#include <cstdint>

namespace velmo_common::utils::block_operation {

// Returns a higher number for each call, which stands for the user's click that led to it. While an operation runs that
// was held by the block page, returns the number of the moment when the user requested it. This lets a join find out
// that the user has started a newer one.
uint64_t CurrentRequest();

}  // namespace velmo_common::utils::block_operation
