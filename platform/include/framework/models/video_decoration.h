/*
 * Numbers the calls of the model kVideoDecoration, which ModelOf() finds from the enum type.
 */
#pragma once

#include "framework/models/ids.h"

namespace models::video_decoration {

enum Call : int {
  kSelectDecoration = 3,  // {type: 0}
  kBeautyTabChanged = 7,
};

constexpr Id ModelOf(Call) { return kVideoDecoration; }

}  // namespace models::video_decoration
