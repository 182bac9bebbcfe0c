#pragma once

#include "framework/models/local_device.h"
#include "testing/client.h"

// Sets the device's login policy from a JSON object. Its member "forced" names the forced login type.
inline void SetDevicePolicy(platform_test::Client& client, const char* json) {
  using platform_test::Variant;
  const Variant policy = platform_test::Map(json);
  client.Answer(models::local_device::kGetForcedLoginType, policy["forced"]);
  client.Answer(models::local_device::kGetConfigValue, [policy](const Variant* parameter, Variant* result) {
    *result = policy[parameter->GetString("key")];
    return true;
  });
}
