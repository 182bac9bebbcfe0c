#pragma once

#include "framework/models/ids.h"

namespace models::emoji {

enum Call : int {
  kGetFace = 1,    // int32: face index -> {path, face_type: string, index: int32}
  kSplitText = 7,  // string -> array of {item_type: int32 (0 text, 1 emoji), item_content: string, further keys}
};

constexpr Id ModelOf(Call) { return kEmoji; }

}  // namespace models::emoji
