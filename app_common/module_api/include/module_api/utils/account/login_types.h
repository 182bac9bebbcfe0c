#pragma once

#include <functional>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo {

// How an account logged in. The login module defines further values.
enum LoginMode : int {
  kLoginModeTeamly = 1,
  kLoginModePhone = 2,
  kLoginModeParlo = 3,
  kLoginModeEmail = 4,
  kLoginModePhoneAlternative = 5,
  kLoginModeSso = 6,
  kLoginModeEmailAlternative = 14,
};

namespace LocalDevice {

// The ways to log in that a device can offer.
enum LoginMode : int {
  kLoginModeTeamly = 1,
  kLoginModePhone = 2,
  kLoginModeParlo = 3,
  kLoginModeEmail = 4,
  kLoginModeSso = 6,
  kLoginModeHidden = 7,  // Only offered if the caller makes it visible.
};

}  // namespace LocalDevice
}  // namespace velmo

// Decides which buttons the login page shows, based on the device's login policy. Main thread only.
namespace velmo_common::utils::login {

// Returns the login types to offer, as an array of {type, index, action, weight: int32, visible, disable: bool, title,
// disable_tips: string}. The type that the device forces (by default Parlo) comes first and is always enabled. The
// enabled types follow, then the disabled ones.
//
// `on_item` is called for each entry and may change or hide it. The callback is copied for each call, so it cannot
// carry state by value from one entry to the next. `on_forced` is called for the forced entry before it is enabled.
// Both may be empty.
VELMO_EXPORT Variant GetLocalDevicePreferLoginType(std::function<void(velmo::LocalDevice::LoginMode, Variant&)> on_item,
                                                   std::function<void(Variant&)> on_forced);

// Returns whether an account with the login mode `mode` logs in through the button `device_mode`.
VELMO_EXPORT bool IsSameLoginType(const velmo::LoginMode& mode, const velmo::LocalDevice::LoginMode& device_mode);

}  // namespace velmo_common::utils::login
