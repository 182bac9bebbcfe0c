#pragma once

#include "module_api/export.h"

namespace velmo {

// Questions about the chat of a meeting.
class VELMO_EXPORT ChatUtils {
 public:
  static bool IsWaitingRoom();                       // the local user waits to be let in
  static bool IsNeedShowWaitingRoomAllMemberItem();  // always true
  static bool QueryEnableRedPacket();                // always false
};

}  // namespace velmo
