#pragma once

#include "framework/models/ids.h"

namespace models::promotion {

enum Call : int {
  // {from_source: string, from_scheme: string (optional), the caller's keys} -> bool (callers assume false if the call
  // fails)
  kIsBlockNeeded = 0,

  kSkipsBlocking = 3,   // -> bool (callers assume true if the call fails)
  kPullShowRules = 20,  // {reason: int32}
  kAnnounceAlert = 21,  // {operation_type: int32, scheme_path: string}
};

enum Event : int {
  kBlockStateChanged = 1,      // {from_source: string, need_display: bool}
  kShowAlert = 22,             // {operation_type: int32}
  kIgnoreAlerts = 24,          // array of int32 operation types
  kCleanBeforeMeeting = 25,    // array of int32 operation types
  kRoomLeft = 26,              // not read
  kReset = 27,                 // not read
  kShowCorpManagerGuide = 29,  // {alert_url, event_id: string, alert_width, alert_height: int64}
};

constexpr Id ModelOf(Call) { return kPromotion; }
constexpr Id ModelOf(Event) { return kPromotion; }

}  // namespace models::promotion
