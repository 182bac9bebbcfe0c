#pragma once

#include <cstdint>
#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/viewmodel/extensions/contributes_view_model.h"

namespace velmo {

// View model of a tab bar whose tabs are contributed by TabExtension objects. It loads the extensions that are
// registered for its contributes id when the view attaches, and unloads them when the view detaches.
//
// Selecting a tab only sends a request to its extension. The tab becomes current when the extension replies with its
// content view, which may be later. Main thread only.
class VELMO_EXPORT TabContributesViewModel : public ContributesViewModelT<framework::StatefulViewModel, 0> {
 public:
  explicit TabContributesViewModel(const std::string& contributes_id);

  // A copy has the same items, but no extensions and no command handlers.
  TabContributesViewModel(const TabContributesViewModel& other);
  TabContributesViewModel& operator=(const TabContributesViewModel& other);
  ~TabContributesViewModel() override;

  void OnViewAttached(const Variant* view_params) override;
  void OnViewDetached() override;
  void HandleAction(int action, const Variant* arguments) override;

 protected:
  // Override to pass data to the view when it attaches. The default is null.
  virtual Variant GetUiInitParams();

  // Select or pre-create the tab `request["extension_id"]`. Both add "parent_view" to `request` and pass it on to the
  // extension, so pass a non-const object.
  virtual void HandleSetCurrentTab(const Variant* request);
  virtual void HandleInstantiateTab(const Variant* request);

  // The default is true.
  virtual bool ShouldSelectDefaultWhenAttached();

  // Called when a tab is shown. The default reports the invitation and contacts tabs.
  virtual void ReportTabExposure(const std::string& extension_id);

  // Override to observe a selection. Each is called before the tab's extension is notified.
  virtual void OnTabUnselected(const std::string& extension_id);
  virtual void OnTabSelected(const std::string& extension_id);

  // Loads the extension with `params`, which may be null, and announces its tab to the view.
  void InsertTab(const char* extension_id, const Variant* params);

  // Unloads the extension. Its content view is closed only if `close_view` is set. If the tab was current, selects the
  // default tab; no tab is current until that one is shown.
  void RemoveTab(const char* extension_id, bool close_view);

  // Logs an error if there is no such tab.
  void SetCurrentTab(const char* extension_id);

  void SetDefaultExtensionId(const std::string& extension_id);
  std::string GetDefaultExtensionId() const;

  // Selects the default tab. If that does not exist, the first visible tab, or else the first tab, becomes the default.
  void SetInitDefaultTab();

  int64_t GetViewContext() override;

  // Sorts the tabs by "position". Tabs without one come last, and ties keep their order.
  void SortContributesDataSource() override;

  Variant current_tab_;  // The item of the tab that is shown, or null.
  std::string default_extension_id_;

 private:
  void OnShowTabContentView(const Variant* command);
  void OnUpdateTabItem(const Variant* command);
  void SelectTab(const std::string& extension_id);
  bool IsCurrentTab(const std::string& extension_id) const;

  // Returns null if there is no such tab. The pointer is valid until the data source changes.
  Variant* FindTab(const std::string& extension_id);
};

}  // namespace velmo
