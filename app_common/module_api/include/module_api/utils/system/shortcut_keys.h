#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Maps keyboard shortcuts to meeting actions. Each action has a window binding, which applies while the client has the
// focus, and a global binding, which applies otherwise. Main thread only.
namespace velmo_common::utils::shortcutkey {

// The values of `item_id`.
enum ItemId : int {
  kNoItem = -1,
  kSwitchMicrophone = 0,
  kSwitchCamera = 1,
  kSwitchScreenShare = 2,
  kSwitchCloudRecording = 3,
  kSwitchLocalRecording = 4,
  kActivateMeetingWindow = 5,
};

// Returns the item that a key press triggers, or kNoItem. Ignores bindings that conflict with another program. Does not
// check whether global shortcuts are turned on. `press` is {app_focus: 1, window_main_combination_key,
// window_virtual_key} or {app_focus: 0, global_main_combination_key, global_virtual_key}.
VELMO_EXPORT int GetPressShortcutItemId(const Variant* press);

// Returns the binding as display text, or an empty string if it conflicts with another program or is turned off.
VELMO_EXPORT std::string GetShortcutKeyString(bool is_global, int item_id);

// Returns `tip` followed by the binding, if there is one: "Mute (Ctrl+M)". An empty tip stays empty.
VELMO_EXPORT std::string BuildTipString(bool is_global, int item_id, const std::string& tip);

// Returns whether global shortcuts are turned on and the item has a global binding.
VELMO_EXPORT bool GlobalKeyIsOnWithItemId(int item_id);

VELMO_EXPORT bool GetShortcutKeyMixGrayEnable();

// These track whether the last change of the microphone or camera came from a shortcut.
VELMO_EXPORT bool IsAudioPushOperationByShortcutKey();
VELMO_EXPORT bool IsVideoPushOperationByShortcutKey();
VELMO_EXPORT void SetAudioPushOperationIfByShortcutKey(bool by_shortcut);
VELMO_EXPORT void SetVideoPushOperationIfByShortcutKey(bool by_shortcut);

// Reports the use of a shortcut to analytics. Does nothing for an unknown item.
VELMO_EXPORT void ReportShortcutKeyAction(int item_id, bool is_global, bool is_open);

// Like ReportShortcutKeyAction(), but reads "is_global_shortcut_key" from `data`. Does nothing if `data` is null.
VELMO_EXPORT void ReportShortcutKeyActionVariant(int item_id, const Variant* data, bool is_open);

}  // namespace velmo_common::utils::shortcutkey
