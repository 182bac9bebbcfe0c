#pragma once

#include <gmock/gmock.h>

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/variant.h"
#include "testing/client.h"

namespace velmo {

// Base fixture for tests of a view model, with helpers that inspect what the user saw and what was reported.
struct PageTest : testing::Test {
  using Event = platform_test::Event;
  using Properties = std::map<std::string, std::string>;

  explicit PageTest(std::map<int32_t, std::string> texts) {
    client.texts = std::move(texts);
    client.texts[0xDD7E21D7_id] = "Velmo";
    client.texts[0xDD70591E_id] = "Buy {app_name}";
    client.texts[0xDF5B367F_id] = "Not connected";
    framework::Resource::InitInstance();
  }

  // Returns and clears the analytics events. The property that every event carries is left out.
  std::vector<Event> TakeEvents() {
    for (Event& event : client.events) event.properties.erase("c_cpu_arch");
    return std::exchange(client.events, {});
  }

  std::vector<std::string> TakeEventNames() {
    std::vector<std::string> names;
    for (const Event& event : TakeEvents()) names.push_back(event.name);
    return names;
  }

  std::vector<std::string> Toasts() const {
    std::vector<std::string> texts;
    for (const Variant& toast : client.Calls("UIViewModel::ShowToast")) texts.push_back(toast.GetString("text"));
    return texts;
  }

  // Returns and clears the values that were written to one property of `view`.
  static std::vector<Variant> TakeWrites(platform_test::View& view, int property) {
    std::vector<Variant> values;
    for (auto& write : std::exchange(view.writes, {})) {
      if (write.first == property) {
        values.push_back(std::move(write.second));
      } else {
        view.writes.push_back(std::move(write));
      }
    }
    return values;
  }

  // Checks that the last web page was opened in the pay window.
  void ExpectPayWindow(const std::string& url, const std::string& instance_id) const {
    const Variant push = client.Last("Navigator::PushWithInstanceId");
    EXPECT_EQ(push["instance_id"], instance_id);
    EXPECT_EQ(push["parameters"]["url"], url);
    const Variant expected = platform_test::Map(R"({"web_view_title": "Buy Velmo", "wnd_size_width": 680,
        "wnd_size_height": 627, "show_max_btn": false, "show_min_btn": false, "fix_size": true, "hide_toolbar": true})");
    for (const auto& [key, value] : expected.AsMap()) EXPECT_EQ(push["parameters"][key], value) << key;
  }

  platform_test::Client client;
};

}  // namespace velmo
