#pragma once

#include <string>

#include "framework/extension.h"
#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo {

// The view model of a view that hosts what extensions contribute: a tab bar, a tool box, a row of buttons. What happens
// to the items reaches the view as properties, so that it adds, changes, takes away and lays out the items' views.
// There is one instantiation, below.
//
// Derived hosts answer GetViewContext(), activate the extensions when the view attaches, and deactivate them with
// UnActivateExtensions() when it detaches.
template <class Base, int = 0>
class ContributesViewModelT : public Base, public framework::extension::ExtensionContributesImpl {
 public:
  ContributesViewModelT() = default;
  ContributesViewModelT(const std::string& contributes_id, framework::ContributesMode mode);

  void OnViewAttached(const Variant* view_params) override;

 protected:
  void OnAddItemView(const Variant& item) override;
  void OnUpdateItem(const Variant& item) override;
  void OnTakeItem(const Variant& item) override;
  void OnRemoveItem(const Variant& item) override;
  void OnDestroyTakenItem(const Variant& item) override;
  void OnContributesChildrenView(bool post) override;
};

extern template class VELMO_EXPORT ContributesViewModelT<framework::StatefulViewModel, 0>;

}  // namespace velmo
