#pragma once

#include <vector>

#include "base/variant.h"

namespace base::variant {

// Calls `visit` for `root` and for every value inside, the outer before the inner. It may change the value, and remove
// what is inside. Depth costs no stack.
template <class Visit>
void Walk(Variant& root, Visit visit) {
  std::vector<Variant*> pending{&root};
  while (!pending.empty()) {
    Variant& value = *pending.back();
    pending.pop_back();
    visit(value);
    if (value.IsArray()) {
      for (Variant& element : value.AsArray()) pending.push_back(&element);
    } else if (value.IsMap()) {
      for (auto& member : value.AsMap()) pending.push_back(&member.second);
    }
  }
}

}  // namespace base::variant
