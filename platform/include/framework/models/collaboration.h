#pragma once

#include "framework/models/ids.h"

namespace models::collaboration {

enum Call : int {
  kIsAppInCollaboration = 1,  // {open_app_id: string} -> the call's bool
  kLeaveCollaboration = 3,    // P2PCall, target 0

  // P2PCall -> the call's bool. With target 0 and no parameter, ends the local user's collaboration. With a user's id
  // as target and {content: string (JSON)}, ends that user's.
  kEndCollaboration = 4,

  kGetCollaboration = 5,        // -> {state: int32, is_self_starter: bool, unique_id, app_uid: string (the
                                // starter's), open_app_id: string}; false = none
  kIsRunning = 9,               // -> the call's bool
  kIsJoined = 12,               // -> the call's bool
  kIsNotificationVisible = 13,  // -> the call's bool
  kGetPreparingAppId = 16,      // -> string
  kSetPreparingAppId = 17,      // string: open-app id, empty clears -> the call's bool
  kReportOpenResult = 19,       // {result: bool, open_app_id, extension_id: string}
};

enum Event : int {
  kStateChanged = 2,  // not read
};

constexpr Id ModelOf(Call) { return kCollaboration; }
constexpr Id ModelOf(Event) { return kCollaboration; }

}  // namespace models::collaboration
