/*
 * Checks that two configuration services tell their delegates about the items they registered for,
 * and about no others. SetSwitch and SetConfiguration on the client change a value, and the
 * delegates have been called by the time these return. Delegates are registered as raw pointers
 * and can be removed at any time, even during a callback.
 */
#include "velmosdk/config_services.h"

#include <gtest/gtest.h>

#include <memory>

#include "testing/client.h"
#include "velmosdk/services.h"

namespace velmosdk {
namespace {

struct Listener : IAbilityConfigDelegate {
  // Flattens each change to text such as "recording/cloud=on", so that content and order can be
  // compared at once.
  void OnAbilityConfigChanged(const AbilityConfigChanges& changes) override {
    for (const auto& [group, items] : changes) {
      for (const auto& [name, value] : items) received.push_back(group + "/" + name + "=" + value->text);
    }
  }
  std::vector<std::string> received;
};

TEST(AbilityConfigService, NotifiesDelegatesOnlyOfTheirItems) {
  platform_test::Client client;
  Listener one_item, group;
  auto* service = utils::service::GetAbilityConfigService();
  // An empty name registers for the whole group. The second delegate also names "cloud" itself,
  // yet must hear of that change only once. The change in "recording2" shows that group names are
  // compared whole and not by prefix.
  service->AddDelegate(&one_item, {{"recording", "cloud", false}, {"recording", "local", false}});
  service->AddDelegate(&group, {{"recording", "", false}, {"recording", "cloud", false}});

  client.SetSwitch("recording", "cloud", "on");
  client.SetSwitch("recording", "layout", "host");
  client.SetSwitch("recording2", "cloud", "on");
  EXPECT_EQ(one_item.received, std::vector<std::string>{"recording/cloud=on"});
  EXPECT_EQ(group.received, (std::vector<std::string>{"recording/cloud=on", "recording/layout=host"}));

  // The removed delegate had registered for "local" too, so its count would rise to 2 if it were
  // still known.
  service->RemoveDelegate(&one_item);
  client.SetSwitch("recording", "local", "on");
  EXPECT_EQ(one_item.received.size(), 1u);
}

struct Reader : IConfigureValueDelegate {
  explicit Reader(std::function<void(const std::string& value)> read) : read(std::move(read)) {}
  void OnConfigureValue(const char* key, const char* value, unsigned length, const int* type) override {
    // The text is built from the pointer and the length, without relying on a terminator. The
    // number after the colon is the type.
    read(std::string(key) + "=" + std::string(value, length) + ":" + std::to_string(*type));
  }
  std::function<void(const std::string& value)> read;
};

TEST(ConfigureService, NotifiesOfTheCurrentValueAndEachChange) {
  platform_test::Client client;
  std::vector<std::string> received;
  Reader reader([&](auto& value) { received.push_back(value); });
  auto* service = utils::service::GetConfigureService();
  std::string value = "untouched";
  // A key without a value gives a nonzero result and leaves the output string as it was.
  EXPECT_NE(service->GetValue("web_url_info", value), 0);
  EXPECT_EQ(value, "untouched");

  // Set before the delegate is added, so the first entry received must come from AddValueDelegate
  // itself. Without an explicit type the value is reported with type 2. Changing to an empty value
  // is still a change and is reported.
  client.SetConfiguration("web_url_info", "{}");
  service->AddValueDelegate("web_url_info", &reader);
  client.SetConfiguration("ai_switches", "[]");
  client.SetConfiguration("web_url_info", "", 4);
  EXPECT_EQ(received, (std::vector<std::string>{"web_url_info={}:2", "web_url_info=:4"}));
  EXPECT_EQ(service->GetValue("ai_switches", value), 0);
  EXPECT_EQ(value, "[]");
}

TEST(ConfigureService, DelegateMayDestroyItselfAndAnotherInItsCallback) {
  platform_test::Client client;
  auto* service = utils::service::GetConfigureService();
  std::unique_ptr<Reader> first, second;
  int calls = 0;
  auto drop_both = [&](const std::string&) {
    ++calls;
    for (auto* reader : {&first, &second}) service->RemoveValueDelegate("ai_switches", reader->get());
    // This lambda is a copy stored inside the running reader. Resetting first directly would
    // destroy the captured references before the next line uses them, so the reader is moved to a
    // local that dies when the lambda ends.
    auto running = std::move(first);
    second.reset();
  };
  first = std::make_unique<Reader>(drop_both);
  second = std::make_unique<Reader>(drop_both);
  service->AddValueDelegate("ai_switches", first.get());
  service->AddValueDelegate("ai_switches", second.get());

  // The first change reaches one reader, which removes both. The other must then be skipped,
  // although it was registered when the notification began, and the second change finds nobody.
  client.SetConfiguration("ai_switches", "{}");
  client.SetConfiguration("ai_switches", "{}");
  EXPECT_EQ(calls, 1);
}

}  // namespace
}  // namespace velmosdk
