/*
 * Hosts tabs whose extensions are loaded on demand. Attaching a view fills and sorts the tab list
 * without loading what stands behind it, and a request to select or pre-create a tab goes through
 * Load() before the base class sends the extension its event. ExtensionLoad() loads one by its id
 * without selecting its tab.
 */
#include "module_api/viewmodel/tabs/tab_contributes_lazy_load_view_model.h"

#include "module_api/utils/foundation/log.h"
#include "viewmodel/extensions/extension_helpers.h"

namespace velmo {

TabContributesLazyLaodViewModel::TabContributesLazyLaodViewModel(const std::string& contributes_id)
    : TabContributesViewModel(contributes_id), LazyLoadBaseContributes(contributes_id, &contributes_data_source_) {}

// The copy hands its own list to the loading base instead of taking over the pointer to the list
// of other.
TabContributesLazyLaodViewModel::TabContributesLazyLaodViewModel(const TabContributesLazyLaodViewModel& other)
    : TabContributesViewModel(other), LazyLoadBaseContributes(other, &contributes_data_source_) {}

TabContributesLazyLaodViewModel& TabContributesLazyLaodViewModel::operator=(
    const TabContributesLazyLaodViewModel& other) = default;
TabContributesLazyLaodViewModel::~TabContributesLazyLaodViewModel() = default;

void TabContributesLazyLaodViewModel::OnViewAttached(const Variant* view_params) {
  // Bypasses TabContributesViewModel, which would load every extension.
  ContributesViewModelT::OnViewAttached(view_params);
  InitContributesDataSource();
  // Sorted before the default is chosen, because the fallback is the first visible tab in list
  // order.
  SortContributesDataSource();
  ContributesViewModelT::OnContributesChildrenView(/*post=*/false);
  if (ShouldSelectDefaultWhenAttached()) SetInitDefaultTab();
}

void TabContributesLazyLaodViewModel::HandleSetCurrentTab(const Variant* request) {
  const auto keep_alive = weak_from_this().lock();
  if (Load(request)) TabContributesViewModel::HandleSetCurrentTab(request);
}

void TabContributesLazyLaodViewModel::HandleInstantiateTab(const Variant* request) {
  const auto keep_alive = weak_from_this().lock();
  if (Load(request)) TabContributesViewModel::HandleInstantiateTab(request);
}

void TabContributesLazyLaodViewModel::ExtensionLoad(const char* extension_id, const Variant* params) {
  LoadExtension(OrEmpty(extension_id), params);
}

// The result says that the request named an extension, not that loading it succeeded.
bool TabContributesLazyLaodViewModel::Load(const Variant* request) {
  if (!request || !request->Has("extension_id")) {
    VELMO_LOG(Error) << "The param must has extension id!";
    return false;
  }
  LoadModuleAndExtension(request->GetString("extension_id"));
  return true;
}

}  // namespace velmo
