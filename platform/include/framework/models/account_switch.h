#pragma once

#include "framework/module.h"

// Functions of the service framework::module::kAccountSwitchService.
namespace models::account_switch {

enum Call : int {
  kRunAfterSwitch = 1,  // {callback_block: pointer to std::function<void(Variant*)>, action_params: {meeting_code,
                        // invite_id, meeting_id: string}} -> none; copies the function inside the call and runs it
                        // after the switch with action_params
};

constexpr framework::module::ServiceId ModelOf(Call) { return framework::module::kAccountSwitchService; }

}  // namespace models::account_switch
