#pragma once

#include <string>

#include "framework/extension.h"
#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo {

// The view model of a view that hosts items contributed by extensions, such as a tab bar, a toolbox or a row of
// buttons. It sends item changes to the view as properties, so that the view can add, update, remove and lay out the
// items' views. `Base` must be framework::StatefulViewModel.
//
// A derived class must implement GetViewContext(), activate the extensions when the view attaches, and call
// UnActivateExtensions() when it detaches.
template <class Base, int = 0>
class ContributesViewModelT : public Base, public framework::extension::ExtensionContributesImpl {
 public:
  // Each holds one item, except the first. The different digit pattern of the last two is not a typo.
  enum Property : int {
    kPropChildren = 0x20101000,  // All items, in display order. Does not include later changes.
    kPropUpdatedItem = 0x20101001,
    kPropTakenItem = 0x20101002,  // Removed, but its view is kept for use elsewhere.
    kPropAddedItem = 0x20101003,
    kPropRemovedItem = 0x02010104,    // Removed, and its view must be closed. Not sent for an item without "view".
    kPropDestroyedItem = 0x02010105,  // Taken earlier, and its view must now be closed.
  };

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

extern template class VELMO_TEMPLATE_DECLARATION ContributesViewModelT<framework::StatefulViewModel, 0>;

}  // namespace velmo
