#pragma once

#include <cstdint>

namespace velmo_common::utils::block_operation {

// Returns a higher number for each request of the user. An operation that the block page held gets the number of its
// original request, so that a join can tell whether the user has started a newer one.
uint64_t CurrentRequest();

}  // namespace velmo_common::utils::block_operation
