#pragma once

#include "framework/module.h"

// Functions of the service framework::module::kPlatformChannelService.
namespace models::platform_channel {

enum Call : int {
  kCallMethod = 0,  // {method_name: string, method_args: any, view_context: any, callback: shared handle of a
                    // std::function<void(Variant)>, read with AsAnyShared (empty = synchronous)} -> synchronous {code:
                    // int64 (0 = success), message, details: string, result: any}; asynchronous {id: int64}
  kCancelCall = 1,  // {id: int64}
  kGetState = 4,    // {state_name: string, view_context: any, callback: empty shared handle} -> {result: shared handle
                    // of a QZObservableObject, a new one for each call: the caller moves it out}
};

constexpr framework::module::ServiceId ModelOf(Call) { return framework::module::kPlatformChannelService; }

}  // namespace models::platform_channel
