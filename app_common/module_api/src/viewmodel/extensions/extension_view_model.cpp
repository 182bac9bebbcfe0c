/*
 * Links a view model and the extension from its view parameters in both directions. Without
 * parameters or an extension, no link is made and GetExtension returns what extension_ held
 * before.
 */
#include "module_api/viewmodel/extensions/extension_view_model.h"

namespace velmo {

template <class Base, int N>
std::weak_ptr<framework::IExtensionInterface> ExtensionViewModelT<Base, N>::GetExtension() const {
  return extension_;
}

template <class Base, int N>
void ExtensionViewModelT<Base, N>::OnViewCreated(const Variant* view_params) {
  Base::OnViewCreated(view_params);
  if (!view_params) return;
  auto extension = view_params->Get("extension_ptr").template AnyAs<framework::IExtensionInterface>();
  if (!extension) return;
  // weak_from_this() is empty unless a shared_ptr owns the view model. The extension does not keep
  // the view model alive.
  extension->SetViewModel(this->weak_from_this());
  extension_ = extension;
}

template class VELMO_TEMPLATE_DEFINITION ExtensionViewModelT<framework::StatefulViewModel, 0>;

}  // namespace velmo
