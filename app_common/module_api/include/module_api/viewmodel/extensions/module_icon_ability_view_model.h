#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/foundation/while_alive.h"
#include "module_api/viewmodel/extensions/extension_view_model.h"
#include "module_api/viewmodel/extensions/module_extension.h"

namespace velmo {

// Base view model of a module's icon in the meeting's tool bar, More menu or tool box. It enables the icon according to
// the meeting's abilities, reports clicks, and shows red dots and tips. It talks to the host through its extension, and
// sends nothing once that is gone. Main thread only.
//
// An icon that cannot show a tip hands it to the host, which offers it to the next icon. If the tip returns to the icon
// where it started, that icon shows it regardless. The meeting stays out of immersive mode while a tip is shown.
class VELMO_EXPORT ModuleIconAbilityViewModel : public ExtensionViewModelT<framework::StatefulViewModel, 0> {
 public:
  // Does not copy event subscriptions.
  ModuleIconAbilityViewModel(const ModuleIconAbilityViewModel& other);
  ModuleIconAbilityViewModel& operator=(const ModuleIconAbilityViewModel&) = delete;

  ~ModuleIconAbilityViewModel() override;

  void OnViewCreated(const Variant* view_params) override;
  void OnViewAttached(const Variant* view_params) override;

  // Hides the tip, if one is shown, without calling an override of HideTips().
  void OnViewDetached() override;

 protected:
  // The view receives tips in the property `tips_prop_id`, and {enable, disable_tips, is_internal_meeting} in
  // `enable_prop_id`. `ability_key` names the meeting ability that enables the icon; an icon without one is always
  // enabled. "enable" and "disable_tips" are also stored under `enable_key` and `disable_tips_key`, unless those are
  // empty. With `update_on_join`, the state is refreshed whenever the user joins a meeting or leaves the waiting room.
  ModuleIconAbilityViewModel(int tips_prop_id, int enable_prop_id, const std::string& ability_key,
                             const std::string& enable_key, const std::string& disable_tips_key, bool update_on_join);
  ModuleIconAbilityViewModel(int tips_prop_id, int enable_prop_id, bool update_on_join);

  // ---- Enabled state ----

  // Reads the icon's ability and calls UpdateIconEnable(). The icon is enabled if the ability cannot be read. Call this
  // after the view attaches, because the base class calls it only in response to events, and only with
  // `update_on_join`. `payload` is ignored.
  void UpdateDisableStateOnJoin(const Variant* payload);

  // Publishes `enable_` and `disable_tips_`.
  virtual void UpdateIconEnable();

  // Returns whether the app `name` is configured for the local user's role.
  bool IsInAppConfig(const std::string& name);

  // ---- Immersive mode ----

  // Override to allow immersive mode while a tip is shown. The default is false.
  virtual bool CanEnterImmersive();

  virtual void OnEventWillEnterImmersiveMode(const Variant* payload, bool& pass_on);

  // ---- Tips ----

  // Shows `tips` or hands it to the host, and may modify it. Drops it if another tip is shown. Pass null as `source`
  // for a tip that starts at this icon.
  virtual void ShowTips(Variant* tips, Variant* source);

  // The part of ShowTips() that shows or hands on the tip. Returns whether this call showed it. Does not affect
  // `is_tips_showing_` or immersive mode.
  bool ShowTipsToMySelf(Variant* tips, Variant* source);

  // Records that the tip is gone and requests immersive mode. Does not update the view.
  virtual void HideTips(const Variant* payload);

  // If a tip is shown, hides it in the view and calls HideTips().
  void HideTipsIfNeed();

  // Asks the host to hide the tips of all icons. `payload` may be null.
  virtual void HandleHideAllItemTips(const Variant* payload);

  // ---- Handlers of the host's events ----

  void HandleShowTipsEvent(const Variant* payload, Variant* result);
  virtual void OnHideItemTips(const Variant* payload, Variant* result);
  virtual void OnLockScreen(const Variant* payload, Variant* result);

  // ---- Clicks ----

  // Call when the icon is clicked. Closes the More menu and requests immersive mode.
  void DidSelect();

  // Reports a click in the tool box. `params` is {classify, name, app_id, status (optional)}.
  void ExtensionIconClickReport(Variant* params);

  void HideAppbox();

  // ---- Visibility and red dots ----

  // Hiding the icon also hides its tip, without calling an override of HideTips().
  virtual void ShowIcon(bool show);

  // Handles the host's event that disables this icon's tips or enables them again.
  virtual void OnDisableTipsShown(const Variant* payload, Variant* result);

  void FireRedDotUpdateEvent(uint32_t count);

  // Pass null as `extension_id` for this icon's own.
  void ShowSmallRedDotOnMoreIcon(bool show, const char* extension_id);

  // Always uses this icon's extension id. The second argument is ignored.
  void ShowSmallRedDotOnToolBoxIcon(bool show, const char*);

  std::weak_ptr<ModuleExtension> module_extension_;
  int tips_prop_id_;
  int enable_prop_id_;
  std::string ability_key_;
  std::string enable_key_;
  std::string disable_tips_key_;
  std::string disable_tips_;  // Explains why the icon is disabled.
  bool enable_ = false;
  bool update_on_join_;
  bool is_tips_showing_ = false;
  bool disable_shown_tips_ = false;  // Tips are dropped, not handed on. Reset when the view detaches.

 private:
  void UpdateDisableConfig();
  bool GetIconAbilityConfigFromList(const Variant& abilities, Variant& config);
  bool StartedHere(const Variant* source) const;
  void PassTipOn(const Variant& tips, const Variant* source);
  void HideTipInView();

  // Like HideTipsIfNeed(), but does not call an override of HideTips(). The derived class may be detaching, or may call
  // ShowIcon() from its override.
  void HideTipWithIcon();

  // Returns an empty string if the extension is gone.
  std::string OwnExtensionId() const;

  void SendCommand(const char* command, Variant params);

  velmo_common::utils::Life attachment_;  // Guards the handlers of the host's events. Renewed when the view detaches.
  bool is_tip_pending_ = false;           // ShowTips() is running and does not know the outcome yet.
  velmo_common::utils::ModelEvents model_events_{this};
};

}  // namespace velmo
