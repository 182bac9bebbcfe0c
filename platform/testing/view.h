#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "base/variant.h"
#include "framework/view_model.h"

namespace platform_test {
using base::variant::Variant;

struct View {                                                         // a view model on the screen
  std::shared_ptr<framework::ViewModel> model;                        // reset() lets it go
  std::vector<std::pair<int, Variant>> writes;                        // every write of a property, in order
  const Variant& operator[](int property) const;                      // what it shows now; null when unset
  void Act(int action, const Variant& arguments = Variant::Null());
  void SetCustomParam(Variant value);
  void Detach();
  void Attach(const Variant& view_params = Variant::Null());          // again
};

}  // namespace platform_test
