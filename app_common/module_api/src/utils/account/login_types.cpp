#include "module_api/utils/account/login_types.h"

#include <algorithm>
#include <iterator>
#include <string>
#include <utility>

#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "utils/account/local_device_config.h"

namespace velmo_common::utils::login {
namespace {

namespace device = velmo::LocalDevice;
using ItemHook = std::function<void(device::LoginMode, Variant&)>;

constexpr int kDisabledTip = 0x51B993CC_id;

struct LoginType {
  device::LoginMode mode;
  int title;
  // The hidden type has none of the following.
  const char* name = nullptr;
  const char* disable_key = nullptr;
  int action = 0;
};

// In the default order. The first one is forced unless the device names another.
constexpr LoginType kLoginTypes[] = {
    {device::kLoginModeParlo, 0x855A3B1B_id, "parlo", "disable_parlo_login", 1212},
    {device::kLoginModePhone, 0xF1FF1AE6_id, "phone", "disable_phone_login", 1201},
    {device::kLoginModeEmail, 0xD7A49191_id, "email", "disable_email_login", 1227},
    {device::kLoginModeSso, 0x9F1D4F4F_id, "sso", "disable_sso_login", 1210},
    {device::kLoginModeTeamly, 0x1F4D06A3_id, "teamly", "disable_teamly_login", 1213},
    {device::kLoginModeHidden, 0xABFDF381_id},
};

constexpr std::pair<velmo::LoginMode, device::LoginMode> kSameLoginTypes[] = {
    {velmo::kLoginModeTeamly, device::kLoginModeTeamly},
    {velmo::kLoginModePhone, device::kLoginModePhone},
    {velmo::kLoginModeParlo, device::kLoginModeParlo},
    {velmo::kLoginModeEmail, device::kLoginModeEmail},
    {velmo::kLoginModePhoneAlternative, device::kLoginModePhone},
    {velmo::kLoginModeSso, device::kLoginModeSso},
    {velmo::kLoginModeEmailAlternative, device::kLoginModeEmail},
};

// The "weight" of an entry. Lower weights are shown first.
enum Weight { kForced = 0, kEnabled = 1, kDisabled = 2, kUnknown = 3 };

device::LoginMode LoginTypeNameToLoginMode(const std::string& name) {
  for (const LoginType& type : kLoginTypes) {
    if (type.name && name == type.name) return type.mode;
  }
  return kLoginTypes[0].mode;
}

Variant BuildLoginTypeItem(const LoginType& type, ItemHook on_item) {
  Variant item = VariantMap{{"type", type.mode},
                            {"visible", type.mode != device::kLoginModeHidden},
                            {"disable", type.disable_key && GetLocalDeviceConfigBool(type.disable_key, false)},
                            {"title", GetLocalizedString(type.title)}};
  if (on_item) on_item(type.mode, item);
  item.Set("disable_tips", item.Get("disable").AsBoolean() ? GetLocalizedString(kDisabledTip) : "");
  return item;
}

// Looks the action up by "type", because the caller's hook may have changed that.
void AddAction(Variant& item) {
  for (const LoginType& type : kLoginTypes) {
    if (type.action == 0 || item.Get("type").AsInt32() != type.mode) continue;
    item.Set("action", type.action);
    item.Set("type", type.mode);
  }
}

Weight WeightOf(const Variant& disable) {
  if (!disable.IsBoolean()) return kUnknown;
  return disable.AsBoolean() ? kDisabled : kEnabled;
}

bool CompareLoginTypeWeight(const Variant& a, const Variant& b) {
  return std::pair(a.GetInteger("weight"), a.GetInteger("index")) <
         std::pair(b.GetInteger("weight"), b.GetInteger("index"));
}

}  // namespace

Variant GetLocalDevicePreferLoginType(ItemHook on_item, std::function<void(Variant&)> on_forced) {
  const std::string forced_name = GetLocalDeviceForceLoginType(kLoginTypes[0].name);
  const device::LoginMode forced = LoginTypeNameToLoginMode(forced_name);

  Variant items = VariantArray{};
  int index = 0;
  for (const LoginType& type : kLoginTypes) {
    Variant item = BuildLoginTypeItem(type, on_item);
    item.Set("index", index++);
    if (!item.GetBoolean("visible", true)) continue;
    AddAction(item);
    if (item.GetInt32("type") == forced) {
      if (on_forced) on_forced(item);
      item.Set("disable", false);
      item.Set("weight", kForced);
    } else {
      item.Set("weight", WeightOf(item.Get("disable")));
    }
    items.Add(std::move(item));
  }
  std::sort(items.AsArray().begin(), items.AsArray().end(), CompareLoginTypeWeight);
  VELMO_LOG(Trace) << "GetLocalDevicePreferLoginType -- force type:" << forced_name << " -- result"
                   << framework::VariantToString(items);
  return items;
}

bool IsSameLoginType(const velmo::LoginMode& mode, const device::LoginMode& device_mode) {
  return std::count(std::begin(kSameLoginTypes), std::end(kSameLoginTypes), std::pair(mode, device_mode)) != 0;
}

}  // namespace velmo_common::utils::login
