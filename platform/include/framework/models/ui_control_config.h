#pragma once

#include "framework/models/ids.h"

namespace models::ui_control_config {

enum Call : int {
  kGetSwitch = 1,       // {group_id: string (absent for a UI entrance), id: string, attr: "end_time" (optional)} -> any
                        // (null = not configured); with attr: int64 (s), the switch's end on the server clock
  kUpdateSwitches = 2,  // {update_groups: {group: {switch id: value}}}, or none
};

constexpr Id ModelOf(Call) { return kUiControlConfig; }

}  // namespace models::ui_control_config
