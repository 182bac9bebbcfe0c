#pragma once

#include "framework/models/ids.h"

namespace models::multi_device {

enum Call : int {
  kGetOwnDevices = 1,       // -> array, one entry per device; only its length is read
  kIsIndicatorVisible = 2,  // -> bool
};

enum Event : int {
  kNewDeviceJoined = 0,             // {instance_id: int32, device_name: string}
  kDeviceListChanged = 1,           // not read
  kIndicatorVisibilityChanged = 2,  // bool, only logged
};

constexpr Id ModelOf(Call) { return kMultiDevice; }
constexpr Id ModelOf(Event) { return kMultiDevice; }

}  // namespace models::multi_device
