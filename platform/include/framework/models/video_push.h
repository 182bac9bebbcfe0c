#pragma once

#include "framework/models/ids.h"

namespace models::video_push {

enum Call : int {
  kPushLocalVideo = 143794946,  // {on: bool, scene: int32} -> any, not read
};

constexpr Id ModelOf(Call) { return kVideoPush; }

}  // namespace models::video_push
