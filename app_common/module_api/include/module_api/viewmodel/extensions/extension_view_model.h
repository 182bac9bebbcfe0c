#pragma once

#include <memory>

#include "framework/extension.h"
#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo {

// The view model of a view that an extension contributes. When the view is created, the view model and the extension
// each get a weak pointer to the other. `Base` must be framework::StatefulViewModel.
template <class Base, int = 0>
class ExtensionViewModelT : public Base {
 public:
  // Returns an empty pointer if the view has no extension. The extension may be destroyed first, so lock the pointer
  // before each use.
  std::weak_ptr<framework::IExtensionInterface> GetExtension() const;

  void OnViewCreated(const Variant* view_params) override;

 private:
  std::weak_ptr<framework::IExtensionInterface> extension_;
};

extern template class VELMO_TEMPLATE_DECLARATION ExtensionViewModelT<framework::StatefulViewModel, 0>;

}  // namespace velmo
