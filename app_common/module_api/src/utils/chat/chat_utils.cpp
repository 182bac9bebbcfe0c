#include "module_api/utils/chat/chat_utils.h"

namespace velmo {

bool ChatUtils::IsNeedShowWaitingRoomAllMemberItem() { return true; }
bool ChatUtils::QueryEnableRedPacket() { return false; }

}  // namespace velmo
