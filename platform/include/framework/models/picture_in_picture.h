#pragma once

#include "framework/models/ids.h"

namespace models::picture_in_picture {

enum Call : int {
  kGetAvPipStatus = 237035718,  // -> {av_pip_status: int32 (0 none, 2 and 3 starting or on, 4 and 5 stopping or off, 6
                                // not prepared)}
  kGetPipMode = 362430452,      // -> {is_pip_mode: bool}
};

constexpr Id ModelOf(Call) { return kPictureInPicture; }

}  // namespace models::picture_in_picture
