#pragma once

#include <memory>

#include "framework/extension.h"
#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo {

// The view model of a view that an extension contributes. When the view is created the two get to know each other.
// There is one instantiation, below.
template <class Base, int = 0>
class ExtensionViewModelT : public Base {
 public:
  // Empty for a view without an extension; expires with the extension, so lock it before each use.
  std::weak_ptr<framework::IExtensionInterface> GetExtension() const;

  void OnViewCreated(const Variant* view_params) override;

 private:
  std::weak_ptr<framework::IExtensionInterface> extension_;
};

extern template class VELMO_EXPORT ExtensionViewModelT<framework::StatefulViewModel, 0>;

}  // namespace velmo
