#pragma once

#include "framework/models/ids.h"

namespace models::sharing {

enum Call : int {
  kIsScreenSharing = 2,            // -> bool
  kIsWebSharingBySelf = 26,        // -> bool
  kIsSharingWhiteboard = 69,       // -> the call's bool
  kIsWhiteboardSignal = 81,        // -> bool
  kGetSubWindowShare = 90,         // -> {type, web_app_window_type: int32}
  kHidesMicView = 103,             // -> bool
  kSupportsCaptureSettings = 165,  // -> bool
};

constexpr Id ModelOf(Call) { return kSharing; }

}  // namespace models::sharing
