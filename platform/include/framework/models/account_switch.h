#pragma once

#include "framework/module.h"

// Functions of the service framework::module::kAccountSwitchService.
namespace models::account_switch {

enum Call : int {
  // {callback_block: pointer to std::function<void(Variant*)>, action_params: {meeting_code: string, invite_id,
  // meeting_id: string (optional)}}. The service copies the callback during the call, and runs it with action_params
  // after the switch.
  kRunAfterSwitch = 1,
};

constexpr framework::module::ServiceId ModelOf(Call) { return framework::module::kAccountSwitchService; }

}  // namespace models::account_switch
