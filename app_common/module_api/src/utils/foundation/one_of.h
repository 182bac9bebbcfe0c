#pragma once

#include <algorithm>
#include <cstddef>

namespace velmo_common::utils {

// Returns whether `table` contains `value`:
//
//   constexpr int kCasting[] = {2, 3};
//   if (IsOneOf(state, kCasting)) ...
template <class T, class Element, std::size_t size>
bool IsOneOf(const T& value, const Element (&table)[size]) {
  return std::find(table, table + size, value) != table + size;
}

}  // namespace velmo_common::utils
