#pragma once

// The join that is under way, and the one that brought the user here. Main looper.
namespace velmo_common::utils::join {

bool IsRoomSwitching();  // on the way from one room into another

}  // namespace velmo_common::utils::join
