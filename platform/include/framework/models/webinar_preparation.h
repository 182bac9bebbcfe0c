/*
 * Defines two queries on kWebinarPreparation: one answers with a map, the other with a bare bool.
 */
#pragma once

#include "framework/models/ids.h"

namespace models::webinar_preparation {

enum Call : int {
  kGetPreparationState = 3,  // -> {is_preparation_state: bool}
  kHasPreparationMode = 5,   // -> bool
};

constexpr Id ModelOf(Call) { return kWebinarPreparation; }

}  // namespace models::webinar_preparation
