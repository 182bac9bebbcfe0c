#pragma once

#include "framework/models/ids.h"

namespace models::voice_activated_view {

enum Call : int {
  kIsFloatWindowVisible = 0,      // -> the call's bool
  kGetFloatMode = 2,              // -> {mode: int32}
  kGetGridDefaultWidth = 10,      // -> uint32
  kGetGridDefaultHeight = 11,     // -> uint32
  kGetMarginLeft = 12,            // -> uint32
  kGetMarginRight = 13,           // -> uint32
  kGetMarginTop = 14,             // -> uint32
  kGetMarginBottom = 15,          // -> uint32
  kGetGridSpace = 16,             // -> uint32
  kGetRowCountMax = 17,           // -> uint32
  kGetColumnCountMax = 18,        // -> uint32
  kGetHeightMax = 19,             // -> uint32
  kGetWidthMax = 20,              // -> uint32
  kGetMiniWindowHeightMax = 25,   // -> uint32
  kGetMiniWindowWidthMax = 26,    // -> uint32
  kGetMiniWindowHeightMin = 27,   // -> uint32
  kGetToolbarDefaultHeight = 28,  // -> uint32
};

constexpr Id ModelOf(Call) { return kVoiceActivatedView; }

}  // namespace models::voice_activated_view
