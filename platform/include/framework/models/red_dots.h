#pragma once

#include "framework/models/ids.h"

namespace models::red_dots {

enum Call : int {
  kAiSettingsPageOpened = 0,
  kIsShown = 6,  // {path: string} -> {is_show: bool}
};

constexpr Id ModelOf(Call) { return kRedDots; }

}  // namespace models::red_dots
