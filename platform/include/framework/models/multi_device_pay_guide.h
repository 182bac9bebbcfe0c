#pragma once

#include "framework/models/ids.h"

namespace models::multi_device_pay_guide {

enum Call : int {
  kIsGuideShowing = 4,  // -> the call's bool
  kGetGuideSize = 7,    // -> {width, height: double}
  kGuideOpening = 15,
};

enum Event : int {
  kShowAlertBeforePay = 8,  // {scene: int32, url, content, continue_pay, later_pay: string}
  kDismissGuide = 9,        // {scene: int32}
};

constexpr Id ModelOf(Call) { return kMultiDevicePayGuide; }
constexpr Id ModelOf(Event) { return kMultiDevicePayGuide; }

}  // namespace models::multi_device_pay_guide
