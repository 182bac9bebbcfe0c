/*
 * Numbers two flag queries that each answer with a map; ModelOf picks the model id by enum type
 * alone.
 */
#pragma once

#include "framework/models/ids.h"

namespace models::mixed_rollout {

enum Call : int {
  kGetQuickRecordRollout = 4,  // -> {quick_record_mix_gray_enable: bool}
  kGetShortcutKeyRollout = 5,  // -> {shortcut_key_mix_gray_enable: bool}
};

constexpr Id ModelOf(Call) { return kMixedRollout; }

}  // namespace models::mixed_rollout
