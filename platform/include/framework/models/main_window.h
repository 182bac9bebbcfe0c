#pragma once

#include "framework/models/ids.h"

// Also describes the model kSecondaryWindow.
namespace models::main_window {

enum Call : int {
  kSetLayoutType = 0,            // {layout_type, reason: int32} -> the call's bool
  kGetLayoutType = 1,            // -> int32 (0 = unknown)
  kSetBigView = 2,               // the view record: {stream_id, user_id: string (optional), self: bool (optional)}
  kGetBigView = 3,               // -> the view record: {stream_id, user_id: string (optional), self: bool (optional)};
                                 // null = none
  kSetSmallView = 4,             // as kSetBigView
  kGetSmallView = 5,             // -> as kGetBigView
  kIsFullScreen = 9,             // -> bool
  kIsBigViewLocked = 10,         // -> bool
  kSetImmersiveMode = 11,        // bool
  kIsImmersive = 12,             // -> bool
  kIsVisible = 14,               // -> the call's bool
  kHasSecondaryWindow = 100,     // -> bool
  kIsActive = 201,               // kSecondaryWindow only; -> bool
  kNeedsBringToFront = 206,      // -> bool (callers assume true if the call fails)
  kGetReplacementAppName = 208,  // -> string (empty = none)
  kGetLayoutInfo = 222,          // -> {layout_type, layout_mode: int32, small_view_types: uint32}
  kIsMultiScreenEnabled = 223,   // -> bool
};

enum Event : int {
  kLayoutTypeChanged = 0,     // not read
  kImmersiveModeChanged = 7,  // bool
};

constexpr Id ModelOf(Call) { return kMainWindow; }
constexpr Id ModelOf(Event) { return kMainWindow; }

}  // namespace models::main_window
