#include "module_api/utils/in_meeting/pip.h"

#include <gtest/gtest.h>

#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"

namespace velmo_common::utils::pip {
namespace {

TEST(SwitchMeeting, AsksByTheSubjectWhenThereIsOne) {
  platform_test::Client client;
  framework::Resource::InitInstance();
  client.texts[0xC0E68E36_id] = "Switch to {subject}?";
  client.texts[0xB13DF52D_id] = "Switch?";
  const Variant named = VariantMap{{"subject", "Tea"}}, unnamed = VariantMap{{"subject", nullptr}};
  auto page = std::make_shared<framework::UIViewModel>();
  const std::pair<const Variant*, const char*> cases[] = {
      {&named, "Switch to Tea?"}, {&unnamed, "Switch?"}, {nullptr, "Switch?"}};
  for (const auto& [meeting, question] : cases) {
    framework::UIViewModel::AlertBuilder alert(page.get());
    BuildSwitchAlert(&alert, meeting);
    alert.Show();
    EXPECT_EQ(client.alerts.back().settings["SetContent"], question);
  }
}

}  // namespace
}  // namespace velmo_common::utils::pip
