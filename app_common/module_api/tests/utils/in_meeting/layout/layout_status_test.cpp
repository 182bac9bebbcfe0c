#include "module_api/utils/in_meeting/layout/layout_status.h"

#include <gtest/gtest.h>

#include "framework/models/custom_layout.h"
#include "testing/client.h"

namespace velmo_common::utils::layout {
namespace {

using platform_test::Map;

// Lists "type/mode" for each monitor, with "*" for a grid flag.
std::string Describe(const MonitorLayoutStatus& status) {
  const auto describe = [](const velmo::InMeetingWindow::LayoutInfo& layout, bool is_grid) {
    return std::to_string(layout.type) + "/" + std::to_string(layout.mode) + (is_grid ? "*" : "");
  };
  std::string text = describe(status.main_monitor, status.main_is_grid);
  for (size_t i = 0; i < status.secondary_monitors.size(); ++i) {
    text += " " + describe(status.secondary_monitors[i], status.secondary_is_grid.at(i));
  }
  return text;
}

struct LayoutConfig : testing::Test {
  platform_test::Client client;
  Variant config = Map(R"({
      "screen_share": {"single_member": {"main_screen": 2, "secondary_screen": 1, "third_screen": 4},
                       "multi_member": {"main_screen": 1, "secondary_screen": 2}},
      "no_screen_share": {"single_member": {"main_screen": 1, "secondary_screen": 1},
                          "multi_member": {"main_screen": 4, "secondary_screen": 4}},
      "audio": {"single_member": {"main_screen": 3, "secondary_screen": 0},
                "multi_member": {"main_screen": 1, "secondary_screen": 1}}})");
  LayoutStatus single, multi;
};

TEST_F(LayoutConfig, GivesEachMonitorItsLayout) {
  ASSERT_TRUE(ParseLayoutStatusConfig(&config, &single, &multi));
  EXPECT_EQ(Describe(single.share), "1/3 1/1 2/0*");
  EXPECT_EQ(Describe(single.share_reduced), "1/3 0/0 0/0");
  EXPECT_EQ(Describe(single.audio), "1/2 0/0");
  EXPECT_EQ(Describe(multi.share_reduced), "0/0 1/3");
  EXPECT_EQ(Describe(multi.video), "2/0* 2/0");

  const auto log = client.TakeLog(6);
  ASSERT_EQ(log.size(), 13u);
  EXPECT_EQ(log[0],
            "single_user_status:\nshare_main_monitor: layout_type[kLayoutTypePresenter] "
            "layout_mode[kModeShare] small_view_types[0]\n");
}

TEST_F(LayoutConfig, CustomLayoutReplacesAllButSelfAndShare) {
  client.Answer(models::custom_layout::kHasCustomLayout, Map(R"({"is_has_custom_layout": true})"));
  ASSERT_TRUE(ParseLayoutStatusConfig(&config, &single, &multi));
  EXPECT_EQ(Describe(single.share), "1/3 1/1 3/0*");
  EXPECT_EQ(Describe(single.share_reduced), "1/3 3/0 3/0");
  EXPECT_EQ(Describe(single.audio), "3/0 3/0");

  std::string replaceable;
  for (int key = -1; key <= 8; ++key)
    replaceable += CanBeReplacedWithCustomLayout(&config, LayoutConfigKey{key}) ? "y" : "n";
  EXPECT_EQ(replaceable, "nynnyynynn");
}

TEST_F(LayoutConfig, InvalidValueChangesNothing) {
  EXPECT_FALSE(ParseLayoutStatusConfig(nullptr, &single, &multi));
  for (const char* screen : {"main_screen", "secondary_screen", "third_screen"}) {
    for (const char* value : {"5", "-1", "1.0", R"("1")", "null"}) {
      Variant broken = config;
      broken["no_screen_share"]["multi_member"][screen] = Map(value);
      const Variant before = broken;
      EXPECT_FALSE(ParseLayoutStatusConfig(&broken, &single, &multi)) << screen << value;
      EXPECT_FALSE(CanBeReplacedWithCustomLayout(&broken, kLayoutConfigAudioSingle));
      EXPECT_FALSE(ApplyClientLocalSettings(&broken));
      EXPECT_EQ(broken, before);
    }
  }
  EXPECT_EQ(Describe(single.share), "7/0");
}

TEST_F(LayoutConfig, LocalSettingsSupplyTheAudioSection) {
  config.Remove("audio");
  EXPECT_FALSE(ParseLayoutStatusConfig(&config, &single, &multi));
  EXPECT_TRUE(ApplyClientLocalSettings(&config));
  ASSERT_TRUE(ParseLayoutStatusConfig(&config, &single, &multi));
  EXPECT_EQ(Describe(multi.audio), "0/0 0/0 0/0");

  config["screen_share"]["single_member"].Remove("third_screen");
  EXPECT_TRUE(ApplyClientLocalSettings(&config));
  EXPECT_FALSE(config["audio"]["multi_member"].Has("third_screen"));
}

}  // namespace
}  // namespace velmo_common::utils::layout
