#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

// velmosdk/services.h tells what holds for every service and delegate.

namespace velmosdk {

// ---- Configuration texts of the server, by key ----

class IConfigureValueDelegate {
 public:
  virtual ~IConfigureValueDelegate() = default;
  // value has length bytes and need not end in NUL; *type 2 and 4: JSON text.
  virtual void OnConfigureValue(const char* key, const char* value, unsigned length, const int* type) = 0;
};

class IConfigureService {  // keys in use: "ai_switches", "pc_inner_browser", "web_url_info"
 public:
  virtual ~IConfigureService() = default;
  virtual int GetValue(const char* key, std::string& value);  // 0 found, value is set
  virtual void AddValueDelegate(
      const char* key,
      IConfigureValueDelegate* delegate);  // hears the present value, if any, inside this call, and each new one
  virtual void RemoveValueDelegate(const char* key, IConfigureValueDelegate* delegate);
};

// ---- Keys whose change is announced without a value ----

class IRealtimeConfigureValueDelegate {
 public:
  virtual ~IRealtimeConfigureValueDelegate() = default;
  virtual void OnRealtimeConfigureValueChanged() = 0;
};
struct RealtimeConfigureKey {
  std::string key;  // in use: "ptracker_enable"
  bool flag = false;
};
class IRealtimeConfigureService {
 public:
  virtual ~IRealtimeConfigureService() = default;
  virtual void AddDelegate(IRealtimeConfigureValueDelegate* delegate, const std::vector<RealtimeConfigureKey>& keys);
  virtual void RemoveDelegate(IRealtimeConfigureValueDelegate* delegate);
};

// ---- Abilities, by group and name ----

struct ConfigValue {
  int32_t kind = 0;  // 3: text
  std::string text;  // empty for the other kinds
};
// Group, then name; the values are never null.
using AbilityConfigChanges = std::map<std::string, std::map<std::string, std::unique_ptr<ConfigValue>>>;

class IAbilityConfigDelegate {
 public:
  virtual ~IAbilityConfigDelegate() = default;
  virtual void OnAbilityConfigChanged(const AbilityConfigChanges& changes) = 0;
};
struct AbilityConfigDelegateInfo {
  std::string group;
  std::string name;  // empty: the whole group
  bool flag = false;
};
// A delegate hears only of the items that it was added for, and only when ui_control_config already answers their new
// values.
class IAbilityConfigService {
 public:
  virtual ~IAbilityConfigService() = default;
  virtual void AddDelegate(IAbilityConfigDelegate* delegate, const std::vector<AbilityConfigDelegateInfo>& items);
  virtual void RemoveDelegate(IAbilityConfigDelegate* delegate);
};

// ---- Resources that are downloaded at run time ----

class IDynamicResDelegate {
 public:
  virtual ~IDynamicResDelegate() = default;
  virtual void OnDynamicResUpdateStart() {}
  virtual void OnDynamicResUpdateProgress(float progress) {}
  virtual void OnDynamicResUpdateComplete(int state, const char* directory) = 0;  // 0 success; directory may be null
};
class IDynamicResService {  // resource in use: "visual_tracking_conf"
 public:
  virtual ~IDynamicResService() = default;
  virtual void AddDelegate(IDynamicResDelegate* delegate, const std::string& resource);
  virtual void RemoveDelegate(IDynamicResDelegate* delegate);
  virtual void Request(const std::string& resource,
                       std::function<void()> done);  // done may be empty; the delegates hear the outcome
};

}  // namespace velmosdk
