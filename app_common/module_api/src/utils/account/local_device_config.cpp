#include "utils/account/local_device_config.h"

#include "framework/models/local_device.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo_common::utils::login {

Variant GetLocalDeviceConfigValue(const std::string& key) {
  return AskModel<Variant>(models::local_device::kGetConfigValue, {}, VariantMap{{"key", key}});
}

bool GetLocalDeviceConfigBool(const std::string& key, bool def) {
  const Variant value = GetLocalDeviceConfigValue(key);
  return value.IsBoolean() ? value.AsBoolean() : def;
}

std::string GetLocalDeviceConfigString(const std::string& key, const std::string& def) {
  const Variant value = GetLocalDeviceConfigValue(key);
  return value.IsString() ? value.AsStr() : def;
}

std::string GetLocalDeviceForceLoginType(const std::string& def) {
  const std::string name = AskModel<Variant>(models::local_device::kGetForcedLoginType).AsStr();
  return name.empty() ? def : name;
}

std::string GetForcedAccountId() { return GetLocalDeviceConfigString("force_account_id", ""); }

}  // namespace velmo_common::utils::login
