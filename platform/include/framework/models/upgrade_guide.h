#pragma once

#include "framework/models/ids.h"

namespace models::upgrade_guide {

enum Call : int {
  kGetPopupResult = 3,  // 1 -> {event: {name: string, params: map of strings} (optional)}
};

enum Event : int {
  kGuideClosed = 1,  // int32 (only 1 has an effect)
};

constexpr Id ModelOf(Call) { return kUpgradeGuide; }
constexpr Id ModelOf(Event) { return kUpgradeGuide; }

}  // namespace models::upgrade_guide
