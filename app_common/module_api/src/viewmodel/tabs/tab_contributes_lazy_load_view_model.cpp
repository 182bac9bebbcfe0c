#include "module_api/viewmodel/tabs/tab_contributes_lazy_load_view_model.h"

#include "module_api/utils/foundation/log.h"
#include "viewmodel/extensions/extension_helpers.h"

namespace velmo {
namespace {

using Host = TabContributesLazyLaodViewModel;

}  // namespace

Host::TabContributesLazyLaodViewModel(const std::string& contributes_id)
    : TabContributesViewModel(contributes_id), LazyLoadBaseContributes(contributes_id, &contributes_data_source_) {}

Host::TabContributesLazyLaodViewModel(const Host& other)
    : TabContributesViewModel(other), LazyLoadBaseContributes(other, &contributes_data_source_) {}

Host& Host::operator=(const Host& other) = default;
Host::~TabContributesLazyLaodViewModel() = default;

void Host::OnViewAttached(const Variant* view_params) {
  // Bypasses TabContributesViewModel, which would load every extension.
  ContributesViewModelT::OnViewAttached(view_params);
  InitContributesDataSource();
  SortContributesDataSource();
  ContributesViewModelT::OnContributesChildrenView(/*post=*/false);
  if (ShouldSelectDefaultWhenAttached()) SetInitDefaultTab();
}

void Host::HandleSetCurrentTab(const Variant* request) {
  const auto keep_alive = weak_from_this().lock();
  if (Load(request)) TabContributesViewModel::HandleSetCurrentTab(request);
}

void Host::HandleInstantiateTab(const Variant* request) {
  const auto keep_alive = weak_from_this().lock();
  if (Load(request)) TabContributesViewModel::HandleInstantiateTab(request);
}

void Host::ExtensionLoad(const char* extension_id, const Variant* params) {
  LoadExtension(OrEmpty(extension_id), params);
}

bool Host::Load(const Variant* request) {
  if (!request || !request->Has("extension_id")) {
    VELMO_LOG(Error) << "The param must has extension id!";
    return false;
  }
  LoadModuleAndExtension(request->GetString("extension_id"));
  return true;
}

}  // namespace velmo
