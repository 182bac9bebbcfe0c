#pragma once

#include "framework/models/ids.h"

namespace models::trial_room {

enum Call : int {
  kGetTaskId = 0,  // {meeting_type_flags: int64} -> {task_id: string}
};

constexpr Id ModelOf(Call) { return kTrialRoom; }

}  // namespace models::trial_room
