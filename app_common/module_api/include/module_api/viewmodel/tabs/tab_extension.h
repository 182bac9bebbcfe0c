#pragma once

#include <cstdint>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/viewmodel/extensions/module_extension.h"

namespace velmo {

// Base class of an extension that contributes one tab to a TabContributesViewModel. The tab's content view is created
// when the tab is first selected or pre-created, and is reused after that. Main thread only.
class VELMO_EXPORT TabExtension : public ModuleExtension {
 public:
  TabExtension();
  ~TabExtension() override;

  void OnContributesActivate(int64_t view_context, const Variant* params) override;
  void OnContributesUnActivate() override;

 protected:
  void OnInit(const Variant* params) override;
  Variant GetExtensionPropertites(const Variant* request) override;

  // Returns what the tab bar shows for this tab, such as its title.
  virtual Variant GetTabPropertites(const Variant* request) = 0;

  // The content view may not exist yet when OnTabSelected() is called.
  virtual void OnTabSelected();
  virtual void OnTabUnselected();

  // Sends changed tab properties to the host. `params` must be a map; "extension_id" is added to it.
  void UpdateTabItem(Variant* params);

  // Handlers of the host's tab events.
  void HandleInstantiateTab(const Variant* request, Variant* result);
  void HandleSetCurrentTab(const Variant* request, Variant* result);
  void HandleTabUnselected(const Variant* request, Variant* result);

  // Becomes the "visible" field of the content view's item. To hide the tab itself, call UpdateItemStatus().
  bool tab_visible_ = true;

 private:
  void OnSetItem(const Variant* item) override;

  bool view_created_ = false;
  bool selected_ = false;
  bool from_instantiate_tab_ = false;  // Views that arrive are not shown until the tab is selected.
  Variant tab_view_params_;            // The content view's item, which is sent again to show the tab.
};

}  // namespace velmo
