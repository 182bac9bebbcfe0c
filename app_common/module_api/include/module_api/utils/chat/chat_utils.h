#pragma once

namespace velmo {

// Questions about the chat of a meeting.
class ChatUtils {
 public:
  static bool IsWaitingRoom();                       // the local user waits to be let in
  static bool IsNeedShowWaitingRoomAllMemberItem();  // always true
  static bool QueryEnableRedPacket();                // always false
};

}  // namespace velmo
