#pragma once

#include <memory>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/foundation/while_alive.h"
#include "module_api/viewmodel/extensions/extension_view_model.h"
#include "module_api/viewmodel/extensions/module_extension.h"

namespace velmo {

// Base view model of a tab in the navigator of the settings window. The module contributes the tab with a
// SettingTabsBaseExtension (setting_tabs_base_extension.h).
//
// A clicked tab notifies the host, which notifies all tabs; each tab then updates its selected state. Once the
// extension is gone, nothing is sent or handled. Main thread only.
class VELMO_EXPORT SettingsTabAbilityViewModel : public ExtensionViewModelT<framework::StatefulViewModel, 0> {
 public:
  SettingsTabAbilityViewModel(const SettingsTabAbilityViewModel& other);
  SettingsTabAbilityViewModel& operator=(const SettingsTabAbilityViewModel& other);
  ~SettingsTabAbilityViewModel() override;

  void OnViewAttached(const Variant* view_params) override;
  void OnViewDetached() override;

 protected:
  // The selected state is published as the boolean property `tab_selected_prop_id`. The second argument is ignored.
  SettingsTabAbilityViewModel(int tab_selected_prop_id, bool);

  // Handlers of the host's events.
  virtual void HandleSettingTabClickEvent(const Variant* payload, Variant* result);
  virtual void HandleSettingTabGetSettingTabBtnInfo(const Variant* payload, Variant* result);
  virtual void HandleNotifySettingTabNavigatorParam(const Variant* payload, Variant* result);

  // Shows or hides the tab.
  virtual void ShowIcon(bool show);

  // Override to receive the "params" of a click on this tab, before the tab becomes selected.
  virtual void HandleInitParam(const Variant* params);

  // Override to receive the navigator's parameters.
  virtual void HandleNavigatorParam(const Variant* params);

  // Call when the tab is clicked. Notifies the host, with the "item_params" of `payload`, which may be null.
  void HandleSelfTabClickEvent(const Variant* payload);

  // Returns whether a user is logged in. A visitor does not count.
  bool IsUserAuthorized();

  std::weak_ptr<ModuleExtension> module_extension_;
  int tab_selected_prop_id_;
  bool tab_selected_ = false;

 private:
  bool IsAboutThisTab(const Variant* payload) const;

  velmo_common::utils::Life attachment_;  // Guards the handlers of the host's events. Renewed when the view detaches.
};

}  // namespace velmo
