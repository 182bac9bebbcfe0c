#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

// Services that deliver configuration from the server. The rules in velmosdk/services.h apply.

namespace velmosdk {

// ---- Configuration strings, by key ----

class IConfigureValueDelegate {
 public:
  virtual ~IConfigureValueDelegate() = default;

  // `value` has `length` bytes and need not be NUL-terminated. It is JSON if `*type` is 2 or 4.
  virtual void OnConfigureValue(const char* key, const char* value, unsigned length, const int* type) = 0;
};

// The keys in use are "ai_switches", "pc_inner_browser" and "web_url_info".
class IConfigureService {
 public:
  virtual ~IConfigureService() = default;

  // Returns 0 and sets `value` if the key is found.
  virtual int GetValue(const char* key, std::string& value);

  // Notifies `delegate` of the current value, if any, during this call, and later of each new value. Adding it again
  // repeats the first notification.
  virtual void AddValueDelegate(const char* key, IConfigureValueDelegate* delegate);

  virtual void RemoveValueDelegate(const char* key, IConfigureValueDelegate* delegate);
};

// ---- Change notifications that carry no value ----

class IRealtimeConfigureValueDelegate {
 public:
  virtual ~IRealtimeConfigureValueDelegate() = default;
  virtual void OnRealtimeConfigureValueChanged() = 0;
};
struct RealtimeConfigureKey {
  std::string key;  // Only "ptracker_enable" is used.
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
  int32_t kind = 0;  // 3 means string.
  std::string text;  // Empty for other kinds.
};

// Changed values by group and then by name. The pointers are never null.
using AbilityConfigChanges = std::map<std::string, std::map<std::string, std::unique_ptr<ConfigValue>>>;

class IAbilityConfigDelegate {
 public:
  virtual ~IAbilityConfigDelegate() = default;
  virtual void OnAbilityConfigChanged(const AbilityConfigChanges& changes) = 0;
};
struct AbilityConfigDelegateInfo {
  std::string group;
  std::string name;  // Empty for the whole group.
  bool flag = false;
};

// A delegate is notified only of the items that it was added for. By then the ui_control_config model already returns
// the new values.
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

  // A `state` of 0 means success. `directory` may be null.
  virtual void OnDynamicResUpdateComplete(int state, const char* directory) = 0;
};

// The only resource in use is "visual_tracking_conf".
class IDynamicResService {
 public:
  virtual ~IDynamicResService() = default;
  virtual void AddDelegate(IDynamicResDelegate* delegate, const std::string& resource);
  virtual void RemoveDelegate(IDynamicResDelegate* delegate);

  // Requests the resource and reports the outcome to its delegates. `done` may be empty.
  virtual void Request(const std::string& resource, std::function<void()> done);
};

}  // namespace velmosdk
