/*
 * Asks the model whether a room switch is in progress, with false as the default answer.
 */
#include "module_api/utils/in_meeting/join.h"

#include "framework/models/room_switch.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo_common::utils::join {

bool IsRoomSwitching() { return AskModel(models::room_switch::kIsSwitching, false); }

}  // namespace velmo_common::utils::join
