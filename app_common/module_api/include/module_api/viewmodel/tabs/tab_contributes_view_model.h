#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/viewmodel/extensions/contributes_view_model.h"

namespace velmo {

// View model of a tab bar whose tabs come from other modules, one TabExtension for each tab. `contributes_id` is the
// name under which they register for this tab bar. They are loaded when the view attaches, and unloaded when it
// detaches.
//
// Selecting a tab only sends a request to its extension. The tab becomes current when the extension replies with its
// content view, which may be later or never. Until then, selecting any other tab cancels the request. Main thread only.
class VELMO_EXPORT TabContributesViewModel : public ContributesViewModelT<framework::StatefulViewModel, 0> {
 public:
  // Both take {extension_id}.
  enum Action : int {
    kActionSelectTab = 0x1010000,
    kActionPreCreateTab = 0x1010001,  // Creates the tab's content view without showing it.
  };

  // The list of tabs is in the base class's kPropChildren.
  enum Property : int {
    kPropInsertedTab = 0x20102000,   // The tab's record, with "insert_index".
    kPropRemovedTab = 0x20102001,    // The tab's record.
    kPropCurrentTab = 0x20102002,    // The record of the content view to show. Unset if there is none.
    kPropUiInitParams = 0x20102003,  // The result of GetUiInitParams().
    kPropUpdatedTab = 0x20102004,    // The tab's record, after its properties have changed.
  };

  explicit TabContributesViewModel(const std::string& contributes_id);

  // A copy has the same tab records, but no extensions and no command handlers.
  TabContributesViewModel(const TabContributesViewModel& other);
  TabContributesViewModel& operator=(const TabContributesViewModel& other);

  ~TabContributesViewModel() override;

  void OnViewAttached(const Variant* view_params) override;
  void OnViewDetached() override;
  void HandleAction(int action, const Variant* arguments) override;

 protected:
  // Override to pass data to the view when it attaches. The default is null.
  virtual Variant GetUiInitParams();

  // The first selects the tab `request["extension_id"]`, and the second creates its content view without showing it.
  // Both write "parent_view" into `request` before passing it to the extension, so it must not point to a const object.
  virtual void HandleSetCurrentTab(const Variant* request);
  virtual void HandleInstantiateTab(const Variant* request);

  // The default is true.
  virtual bool ShouldSelectDefaultWhenAttached();

  // Called when a tab is shown. The default sends an analytics event for the invitation and contacts tabs only.
  virtual void ReportTabExposure(const std::string& extension_id);

  // Override to observe a selection. Each is called before the tab's extension is notified.
  virtual void OnTabUnselected(const std::string& extension_id);
  virtual void OnTabSelected(const std::string& extension_id);

  // Loads the extension with `params`, which may be null, and tells the view to add its tab.
  void InsertTab(const char* extension_id, const Variant* params);

  // Unloads the extension. Its content view is closed only if `close_view` is set. If the tab was selected, selects the
  // default tab, or the previous tab if that is still shown.
  void RemoveTab(const char* extension_id, bool close_view);

  // Logs an error if there is no such tab.
  void SetCurrentTab(const char* extension_id);

  void SetDefaultExtensionId(const std::string& extension_id);
  std::string GetDefaultExtensionId() const;

  // Selects the default tab. If there is no such tab, the first visible tab becomes the default, or the first tab if
  // none is visible. That choice lasts until the view detaches.
  void SetInitDefaultTab();

  int64_t GetViewContext() override;

  // Sorts the tabs by the "position" that their extensions set in InnerHandleItem(). Tabs without one come last, and
  // ties keep their order.
  void SortContributesDataSource() override;

  Variant current_tab_;  // The record of the tab that is shown, or null.
  std::string default_extension_id_;

 private:
  void OnShowTabContentView(const Variant* command);
  void OnUpdateTabItem(const Variant* command);
  void SelectTab(const std::string& extension_id);
  bool IsCurrentTab(const std::string& extension_id) const;
  bool IsSelectedTab(const std::string& extension_id) const;  // Also true while its view is awaited.

  // Returns null if there is no such tab. The pointer is valid until the data source changes.
  Variant* FindTab(const std::string& extension_id);

  std::optional<std::string> pending_extension_id_;   // The tab that was selected but has not been shown yet.
  std::optional<std::string> fallback_extension_id_;  // The default that SetInitDefaultTab() chose.
  std::string explicit_extension_id_;                 // The default that this choice replaced. May be empty.
};

}  // namespace velmo
