#pragma once

#include <memory>
#include <string>

#include "framework/extension.h"
#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/foundation/while_alive.h"
#include "module_api/viewmodel/extensions/extension_view_model.h"

namespace velmo {

// Base view model of an item in a tool box: a button that may have tips and a red dot. Derived classes describe the
// item and handle its click. It talks to the host through its extension, and sends nothing once that is gone. Main
// thread only.
class VELMO_EXPORT ToolBoxBaseViewModel : public ExtensionViewModelT<framework::StatefulViewModel, 0> {
 public:
  enum Action : int {
    kActionClick = 0x107fb3,
  };
  enum Property : int {
    kPropItemInfo = 0xd45e1,     // {ToolBoxBaseItemUpdateItemInfoFields_...}
    kPropItemTitle = 0x9eb71,    // {ToolBoxBaseItemUpdateItemTitleFields_kStringTitle}
    kPropPopMenuOpen = 0x5cd61,  // bool
  };

  ToolBoxBaseViewModel();
  ToolBoxBaseViewModel(const ToolBoxBaseViewModel& other);
  ToolBoxBaseViewModel& operator=(const ToolBoxBaseViewModel& other);
  ~ToolBoxBaseViewModel() override;

  void OnViewAttached(const Variant* view_params) override;
  void OnViewDetached() override;
  void HandleAction(int action, const Variant* arguments) override;
  void OnCustomParamChanged(const Variant* old_value, const Variant* new_value) override;

  // Returns an empty pointer if the extension has been destroyed or is not an ExtensionImpl.
  std::weak_ptr<framework::extension::ExtensionImpl> GetModuleExtensionInterface();

  // Calls ItemClickAction() and then closes the host's pop-up menu.
  void HandleBaseItemClickAction(const Variant* arguments);

  // Asks the host to show tips for this item.
  void ShowTips(Variant* tips);

  void UpdateItemTitle(const std::string& title);

 protected:
  // Handles a click on the item. `arguments` may be null.
  virtual void ItemClickAction(const Variant* arguments) = 0;

  // These describe the item and are read when the view attaches.
  virtual std::string GetItemTitle() = 0;
  virtual std::string GetItemExtensionId() = 0;

  // Returns the host's id, or an empty string if the framework has not provided it yet.
  virtual std::string GetContributesId();

  // These are also read when the view attaches. By default, the item is visible and has no icon or red dot.
  virtual std::string GetItemIcon();
  virtual bool IsItemVisible();
  virtual std::string GetRedDodPath();  // Only used if NeedRedDod() returns true.
  virtual bool NeedRedDod();

  // Override to observe clicks on this item's tips, and the opening and closing of the host's pop-up menu.
  virtual void TipsItemClickAction(const Variant* event);
  virtual void TipsLabelClickAction(const Variant* event);
  virtual void PopMenuVisible(bool visible);

  // Handlers of the host's events.
  void HandlePopMenuOpen(const Variant* request, Variant* result);
  void HandlePopMenuClose(const Variant* request, Variant* result);
  void HandleTipsClick(const Variant* request, Variant* result);
  void HandleTipsLabelClick(const Variant* request, Variant* result);

  // Sends the path of the item's red dot to the host.
  void RedDotInfoRegister();

  Variant custom_param_;  // The last custom parameter that was not null.

 private:
  void ClosePopMenuCommand();
  void UpdateBaseItemUi();
  void UpdatePopMenuVisible(bool visible);
  bool IsAboutOwnTips(const Variant* event);
  void SendCommand(const char* command, const Variant* params);

  velmo_common::utils::Life attachment_;  // Guards the handlers of the host's events. Renewed when the view detaches.
};

}  // namespace velmo
