#pragma once

#include "framework/module.h"

// Functions of the service framework::module::kWindowStateService.
namespace models::window_state {

enum Call : int {
  kRegisterScheme = 1,    // array: 0 scheme string, 1 value uint64, 2 state type int32
  kUnregisterScheme = 2,  // array: 0 scheme string, 1 value uint64, 2 state type int32
  kGetWindowFrame = 3,    // array: 0 scheme string -> written into the parameter: 3 to 6 the frame's four int32; 3
                          // unset = unknown scheme
  kGetWindowHandler = 4,  // array: 0 scheme string -> written into the parameter: 8 pointer; unset or null = unknown
                          // scheme
};

constexpr framework::module::ServiceId ModelOf(Call) { return framework::module::kWindowStateService; }

}  // namespace models::window_state
