#pragma once

#include <vector>

#include "base/variant.h"

namespace base::variant {

// Calls `visit` for `root` and every nested value, parents before children. `visit` may modify the value and remove its
// children. Does not recurse, so deep nesting cannot overflow the stack.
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
