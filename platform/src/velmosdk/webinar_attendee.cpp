/*
 * Describes a run of consecutive unsigned numbers by its start and size, and derives both ends
 * from them.
 */
#include "velmosdk/webinar_attendee.h"

namespace velmosdk {

Range::Range(uint32_t start, uint32_t size) : start(start), size(size) {}
// Start 5 and size 3 give 7, while endExclusive gives 8. An empty range has no last element and
// returns its start, because start - 1 would wrap around at 0. Sizes 0 and 1 therefore give the
// same result, so test the size to tell them apart.
uint32_t Range::endInclusive() const { return size == 0 ? start : start + size - 1; }
uint32_t Range::endExclusive() const { return start + size; }
std::string Range::ToString() const {
  return "{start=" + std::to_string(start) + ", size=" + std::to_string(size) + "}";
}

}  // namespace velmosdk
