/*
 * Keeps configuration texts and ability switches in one in-memory table, and tells registered
 * delegates when a test changes them. The service methods wrap their work in OUTSIDE: reads go to
 * the table, and delegates are registered under a configuration key, a group and name, or a
 * resource. SetSwitch() and SetConfiguration() write the table first and then notify, so a
 * delegate that reads the table during its call finds the new value. A delegate added for a text
 * that is already set gets it at once.
 */
#include "velmosdk/config_services.h"

#include <algorithm>
#include <map>
#include <utility>

#include "testing/configuration.h"
#include "testing/delegates.h"
#include "testing/outside.h"
#include "testing/process_wide.h"

namespace velmosdk {
namespace {

using base::variant::Variant;
using base::variant::VariantMap;
using platform_test::Delegates;

constexpr int32_t kTextValue = 3;  // ConfigValue::kind

struct ServerText {
  std::string text;
  int type = 0;
};

struct Configured {
  std::map<std::pair<std::string, std::string>, platform_test::Switch> switches;  // by group and id
  std::map<std::string, ServerText> texts;                                        // by key
};

Configured& CurrentConfig() { return platform_test::Table<Configured>(); }

// Returns the key under which ability delegates are registered. An empty `name` means the whole group.
std::string AbilityKey(const std::string& group, const std::string& name) { return group + "/" + name; }

// The delegate gets pointers that are only good during the call: the buffer is freed on return, so
// it must copy what it keeps. The text "on" arrives as two bytes with size 2.
void Deliver(const std::string& key, const ServerText& server_text, IConfigureValueDelegate& delegate) {
  // Use a buffer without a terminator, so that the sanitizer catches a delegate that reads past `size`.
  auto size = static_cast<unsigned>(server_text.text.size());
  std::unique_ptr<char[]> value(new char[size]);
  std::copy(server_text.text.begin(), server_text.text.end(), value.get());
  delegate.OnConfigureValue(key.c_str(), value.get(), size, &server_text.type);
}

// Returns 0 if the key has a text, even an empty one, or -1 for an unknown key, which leaves
// `value` untouched.
int Read(const std::string& key, std::string& value) {
  auto found = CurrentConfig().texts.find(key);
  if (found == CurrentConfig().texts.end()) return -1;
  value = found->second.text;
  return 0;
}

void Listen(const std::string& key, IConfigureValueDelegate* delegate) {
  Delegates<IConfigureValueDelegate>::Get().Add(delegate, key);
  auto found = CurrentConfig().texts.find(key);
  // Passes a copy, because the delegate may call back into SetConfiguration() and overwrite the
  // entry while it is still reading.
  if (delegate && found != CurrentConfig().texts.end()) Deliver(key, ServerText(found->second), *delegate);
}

}  // namespace

static Variant Fields(const RealtimeConfigureKey& key) { return VariantMap{{"key", key.key}, {"flag", key.flag}}; }
static Variant Fields(const AbilityConfigDelegateInfo& info) {
  return VariantMap{{"group", info.group}, {"name", info.name}, {"flag", info.flag}};
}

int IConfigureService::GetValue(const char* key, std::string& value) {
  return OUTSIDE(IConfigureService::GetValue, Read(key, value), key, value);
}
void IConfigureService::AddValueDelegate(const char* key, IConfigureValueDelegate* delegate) {
  OUTSIDE(IConfigureService::AddValueDelegate, Listen(key, delegate), key, delegate);
}
void IConfigureService::RemoveValueDelegate(const char* key, IConfigureValueDelegate* delegate) {
  OUTSIDE(IConfigureService::RemoveValueDelegate, Delegates<IConfigureValueDelegate>::Get().Remove(delegate, key), key,
          delegate);
}

void IRealtimeConfigureService::AddDelegate(IRealtimeConfigureValueDelegate* delegate,
                                            const std::vector<RealtimeConfigureKey>& keys) {
  auto add = [&] {
    // Registers the delegate once per key, so RemoveDelegate(), which gets no keys, has to use
    // RemoveAll().
    for (const auto& item : keys) Delegates<IRealtimeConfigureValueDelegate>::Get().Add(delegate, item.key);
  };
  OUTSIDE(IRealtimeConfigureService::AddDelegate, add(), delegate, keys);
}
void IRealtimeConfigureService::RemoveDelegate(IRealtimeConfigureValueDelegate* delegate) {
  OUTSIDE(IRealtimeConfigureService::RemoveDelegate,
          Delegates<IRealtimeConfigureValueDelegate>::Get().RemoveAll(delegate), delegate);
}

void IAbilityConfigService::AddDelegate(IAbilityConfigDelegate* delegate,
                                        const std::vector<AbilityConfigDelegateInfo>& items) {
  auto add = [&] {
    for (const auto& item : items) {
      Delegates<IAbilityConfigDelegate>::Get().Add(delegate, AbilityKey(item.group, item.name));
    }
  };
  OUTSIDE(IAbilityConfigService::AddDelegate, add(), delegate, items);
}
void IAbilityConfigService::RemoveDelegate(IAbilityConfigDelegate* delegate) {
  OUTSIDE(IAbilityConfigService::RemoveDelegate, Delegates<IAbilityConfigDelegate>::Get().RemoveAll(delegate),
          delegate);
}

void IDynamicResService::AddDelegate(IDynamicResDelegate* delegate, const std::string& resource) {
  OUTSIDE(IDynamicResService::AddDelegate, Delegates<IDynamicResDelegate>::Get().Add(delegate, resource), delegate,
          resource);
}
void IDynamicResService::RemoveDelegate(IDynamicResDelegate* delegate) {
  OUTSIDE(IDynamicResService::RemoveDelegate, Delegates<IDynamicResDelegate>::Get().RemoveAll(delegate), delegate);
}
void IDynamicResService::Request(const std::string& resource, std::function<void()> done) {
  OUTSIDE(IDynamicResService::Request, void(), resource, done);
}

}  // namespace velmosdk

namespace platform_test {
using namespace velmosdk;

void SetSwitch(const std::string& group, const std::string& id, Variant value, int64_t end_time) {
  auto changed = std::make_unique<ConfigValue>();
  // Read the string before `value` is moved into the table below. A value of another type is
  // announced as a default ConfigValue.
  if (value.IsString()) *changed = {kTextValue, value.AsStr()};
  AbilityConfigChanges changes;
  changes[group][id] = std::move(changed);

  CurrentConfig().switches[{group, id}] = {std::move(value), end_time};
  // A change to id "x" in group "av" reaches delegates registered under "av/x" and under "av/",
  // the key for the whole group.
  Delegates<IAbilityConfigDelegate>::Get().TellThose(
      [&](const std::string& key) { return key == AbilityKey(group, id) || key == AbilityKey(group, ""); },
      [&](IAbilityConfigDelegate& delegate) { delegate.OnAbilityConfigChanged(changes); });
}

// Returns null for a switch that is not in the table. It does not compare the end time with the
// clock, and the pointer leads into the table, so a later SetSwitch() for the same pair changes
// what it shows.
const Switch* FindSwitch(const std::string& group, const std::string& id) {
  auto found = CurrentConfig().switches.find({group, id});
  return found == CurrentConfig().switches.end() ? nullptr : &found->second;
}

void SetConfiguration(const std::string& key, const std::string& text, int type) {
  ServerText value{text, type};
  // The table gets its own copy, so a delegate that sets the same key again does not alter the
  // text being delivered here.
  CurrentConfig().texts[key] = value;
  Delegates<IConfigureValueDelegate>::Get().Tell(
      [&](IConfigureValueDelegate& delegate) { Deliver(key, value, delegate); }, key);
}

}  // namespace platform_test
