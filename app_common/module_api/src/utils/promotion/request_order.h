#pragma once

#include <cstdint>

namespace velmo_common::utils::block_operation {

// Numbers the user's requests: each call returns a higher number. But while an operation runs that the block page held,
// returns the number of its original request, so that a join can tell whether the user has started a newer one.
uint64_t CurrentRequest();

}  // namespace velmo_common::utils::block_operation
