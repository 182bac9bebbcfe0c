#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/viewmodel/extensions/lazy_load_base_contributes.h"
#include "module_api/viewmodel/tabs/tab_contributes_view_model.h"

namespace velmo {

// A tab bar that starts with placeholder tabs, and loads a tab's module and extension when the tab is first selected or
// pre-created. Unlike its base class, it does not use GetUiInitParams() and does not pass the view's parameters to the
// extensions. Callers depend on the spelling of the name. Main thread only.
class VELMO_EXPORT TabContributesLazyLaodViewModel : public TabContributesViewModel, public LazyLoadBaseContributes {
 public:
  explicit TabContributesLazyLaodViewModel(const std::string& contributes_id);
  TabContributesLazyLaodViewModel(const TabContributesLazyLaodViewModel& other);
  TabContributesLazyLaodViewModel& operator=(const TabContributesLazyLaodViewModel& other);
  ~TabContributesLazyLaodViewModel() override;

  void OnViewAttached(const Variant* view_params) override;

 protected:
  void HandleSetCurrentTab(const Variant* request) override;
  void HandleInstantiateTab(const Variant* request) override;

 private:
  void ExtensionLoad(const char* extension_id, const Variant* params) override;

  // Returns false if `request` names no extension. Returns true even if loading fails.
  bool Load(const Variant* request);
};

}  // namespace velmo
