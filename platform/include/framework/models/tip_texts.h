#pragma once

#include "framework/models/ids.h"

namespace models::tip_texts {

enum Call : int {
  kGetTipText = 0,  // int64: tips_res_index -> string
};

constexpr Id ModelOf(Call) { return kTipTexts; }

}  // namespace models::tip_texts
