/*
 * Answers simple chat queries; only the waiting room state is looked up, the other answers are
 * fixed.
 */
#include "module_api/utils/chat/chat_utils.h"

#include "module_api/utils/meeting/current_meeting.h"

namespace velmo {

bool ChatUtils::IsWaitingRoom() { return velmo_common::utils::IsWaitingRoom(); }
bool ChatUtils::IsNeedShowWaitingRoomAllMemberItem() { return true; }
bool ChatUtils::QueryEnableRedPacket() { return false; }

}  // namespace velmo
