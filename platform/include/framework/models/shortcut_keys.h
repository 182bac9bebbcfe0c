#pragma once

#include "framework/models/ids.h"

namespace models::shortcut_keys {

enum Call : int {
  kGetShortcuts = 7,           // -> {shortcut_key_infos: array of {item_id: int32, window_main_combination_key,
                               // window_virtual_key, global_main_combination_key, global_virtual_key,
                               // window_shortcut_key_conflict, global_shortcut_key_conflict: uint32}}
  kGetGlobalBinding = 8,       // {item_id: int32} -> {global_setting_checkbox_checked, global_main_combination_key,
                               // global_virtual_key: uint32}
  kGetBindingDescription = 9,  // {item_id: int32, is_global_shortcut_key: bool} ->
                               // {shortcut_key_combined_string: string, global_shortcut_key_conflict,
                               // window_shortcut_key_conflict, global_setting_checkbox_checked: uint32}
  kSetAudioByShortcut = 16,    // {audio_push_by_shortcut_key: int32 (0 or 1)}
  kGetAudioByShortcut = 17,    // -> {audio_push_by_shortcut_key: int32}
  kSetVideoByShortcut = 18,    // {video_push_by_shortcut_key: int32 (0 or 1)}
  kGetVideoByShortcut = 19,    // -> {video_push_by_shortcut_key: int32}
  kGetShortcutAbility = 21,    // -> {enable_shortcut_key_ability: int32 (absent = 1)}
};

constexpr Id ModelOf(Call) { return kShortcutKeys; }

}  // namespace models::shortcut_keys
