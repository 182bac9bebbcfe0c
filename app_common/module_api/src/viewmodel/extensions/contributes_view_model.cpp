/*
 * Passes changes in the contributed items on to the view as property updates. The item callbacks
 * each set a property of their own with the item as its value, while OnContributesChildrenView
 * publishes the whole contributes_data_source_, either at once or through the main looper.
 */
#include "module_api/viewmodel/extensions/contributes_view_model.h"

#include "base/location.h"
#include "base/threading.h"
#include "module_api/utils/foundation/while_alive.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;

constexpr int kHostContextType = 2;

}  // namespace

template <class Base, int N>
ContributesViewModelT<Base, N>::ContributesViewModelT(const std::string& contributes_id,
                                                      framework::ContributesMode mode)
    : ExtensionContributesImpl(contributes_id, mode) {}

template <class Base, int N>
void ContributesViewModelT<Base, N>::OnViewAttached(const Variant* view_params) {
  Base::OnViewAttached(view_params);
  // Evaluated again on each attach, after the base class has handled the attach.
  view_context_flag_ = this->view_context_type() == kHostContextType;
}

template <class Base, int N>
void ContributesViewModelT<Base, N>::OnAddItemView(const Variant& item) {
  this->SetPropValue(kPropAddedItem, item);
}

template <class Base, int N>
void ContributesViewModelT<Base, N>::OnUpdateItem(const Variant& item) {
  this->SetPropValue(kPropUpdatedItem, item);
}

template <class Base, int N>
void ContributesViewModelT<Base, N>::OnTakeItem(const Variant& item) {
  this->SetPropValue(kPropTakenItem, item);
}

template <class Base, int N>
void ContributesViewModelT<Base, N>::OnRemoveItem(const Variant& item) {
  // An item without a "view" entry is not reported as removed.
  if (item.Has("view")) this->SetPropValue(kPropRemovedItem, item);
}

template <class Base, int N>
void ContributesViewModelT<Base, N>::OnDestroyTakenItem(const Variant& item) {
  this->SetPropValue(kPropDestroyedItem, item);
}

template <class Base, int N>
void ContributesViewModelT<Base, N>::OnContributesChildrenView(bool post) {
  const auto show_children = [this] { this->SetPropValue(kPropChildren, contributes_data_source_); };
  if (!post) return show_children();
  // The posted task reads the data source when it runs, so the view gets the items as they are
  // then, not as they were when the task was posted. WhileAlive drops the task if the view model
  // is destroyed first.
  base::threading::LooperThread::MainLooper()->PostTask(WhileAlive(this, show_children), BASE_HERE);
}

// The member definitions are in this source file, so another Base or N needs its own instantiation
// here to link.
template class VELMO_TEMPLATE_DEFINITION ContributesViewModelT<framework::StatefulViewModel, 0>;

}  // namespace velmo
