/*
 * Checks how key presses are matched to shortcut items, how tips mention a shortcut, when a global
 * key counts as on, and what is stored and reported. The helpers keep their data in models, so the
 * fake client supplies the bindings and records what is sent. Window and global bindings live side
 * by side in one record, and much of the checking is about not mixing the two.
 */
#include "module_api/utils/system/shortcut_keys.h"

#include <gmock/gmock.h>

#include "framework/models/mixed_rollout.h"
#include "framework/models/shortcut_keys.h"
#include "testing/client.h"

namespace velmo_common::utils::shortcutkey {
namespace {

namespace calls = models::shortcut_keys;
using platform_test::Event;
using platform_test::Map;
using testing::ElementsAre;

TEST(ShortcutKeys, PressMatchesTheFirstUsableBinding) {
  platform_test::Client client;
  // Item 0 has a conflict on its window keys, item 1 on its global keys. Item 2 repeats the window
  // keys of item 1, and item 3 has a key without a modifier.
  client.Answer(calls::kGetShortcuts, Map(R"({"shortcut_key_infos": [
      {"item_id": 0, "window_main_combination_key": 2, "window_virtual_key": 77, "window_shortcut_key_conflict": 1,
       "global_main_combination_key": 2, "global_virtual_key": 77},
      {"item_id": 1, "window_main_combination_key": 2, "window_virtual_key": 77,
       "global_main_combination_key": 2, "global_virtual_key": 80, "global_shortcut_key_conflict": 1},
      {"item_id": 2, "window_main_combination_key": 2, "window_virtual_key": 77},
      {"item_id": 3, "window_virtual_key": 65}]})"));
  // With focus, 2+77 skips the conflicting item 0 and stops at item 1, before item 2. Without
  // focus the same keys give item 0, whose global binding has no conflict. Key 80 belongs to a
  // conflicting global binding, and key 65 has no modifier, so both give -1. The all-zero press
  // must not match items 2 and 3, which lack global keys.
  const std::tuple<bool, int, int, int> cases[] = {{true, 2, 77, 1},  {false, 2, 77, 0}, {false, 2, 80, -1},
                                                   {true, 4, 77, -1}, {true, 0, 65, -1}, {false, 0, 0, -1}};
  for (const auto& [focus, modifiers, key, item] : cases) {
    const std::string kind = focus ? "window" : "global";
    // The focus flag and the prefix of the key names change together, so a press carries keys for
    // one scope.
    const Variant press = VariantMap{
        {"app_focus", int{focus}}, {kind + "_main_combination_key", modifiers}, {kind + "_virtual_key", key}};
    EXPECT_EQ(GetPressShortcutItemId(&press), item) << press.ToString();
  }
  EXPECT_EQ(GetPressShortcutItemId(nullptr), -1);
}

TEST(ShortcutKeys, TipShowsOnlyBindingsThatWork) {
  platform_test::Client client;
  // The columns are the binding, the window tip and the global tip. A conflict hides the shortcut
  // in its own scope and not in the other. The global tip also needs the checkbox, so the empty
  // binding shows the shortcut in the window tip alone.
  const std::tuple<const char*, const char*, const char*> cases[] = {
      {R"({"global_setting_checkbox_checked": 1, "global_shortcut_key_conflict": 1})", "Mute (Ctrl+M)", "Mute"},
      {R"({"global_setting_checkbox_checked": 1, "window_shortcut_key_conflict": 1})", "Mute", "Mute (Ctrl+M)"},
      {"{}", "Mute (Ctrl+M)", "Mute"}};
  for (const auto& [json, window, global] : cases) {
    Variant binding = Map(json);
    binding.Set("shortcut_key_combined_string", "Ctrl+M");
    client.Answer(calls::kGetBindingDescription, binding);
    EXPECT_EQ(BuildTipString(false, 4, "Mute"), window) << json;
    EXPECT_EQ(BuildTipString(true, 4, "Mute"), global) << json;
  }
  EXPECT_EQ(client.Calls(calls::kGetBindingDescription).back(),
            Map(R"({"item_id": 4, "is_global_shortcut_key": true})"));
  // An empty tip stays empty, although the last binding would still supply Ctrl+M for the window
  // scope.
  EXPECT_EQ(BuildTipString(false, 4, ""), "");
  // Until here the ability had no answer and shortcuts were shown, so a missing answer counts as
  // enabled. An explicit 0 turns them off.
  client.Answer(calls::kGetShortcutAbility, VariantMap{{"enable_shortcut_key_ability", 0}});
  EXPECT_EQ(GetShortcutKeyString(false, 4), "");
}

TEST(ShortcutKeys, GlobalKeyNeedsTheSettingAndACompleteBinding) {
  platform_test::Client client;
  const Variant complete = VariantMap{
      {"global_setting_checkbox_checked", 1}, {"global_main_combination_key", 2}, {"global_virtual_key", 77}};
  client.Answer(calls::kGetGlobalBinding, complete);
  EXPECT_TRUE(GlobalKeyIsOnWithItemId(3));
  EXPECT_THAT(client.Calls(calls::kGetGlobalBinding), ElementsAre(Map(R"({"item_id": 3})")));
  // Zeroes one member at a time while the other two stay valid, which shows that each of the three
  // is required by itself.
  for (const auto& member : complete.AsMap()) {
    Variant binding = complete;
    binding.Set(member.first, 0);
    client.Answer(calls::kGetGlobalBinding, binding);
    EXPECT_FALSE(GlobalKeyIsOnWithItemId(3)) << member.first;
  }
}

TEST(ShortcutKeys, FlagsRoundTripThroughTheModel) {
  platform_test::Client client;
  SetAudioPushOperationIfByShortcutKey(true);
  SetVideoPushOperationIfByShortcutKey(false);
  // This must be ASSERT, since the recorded calls are indexed with [0] below and an empty list
  // would be read out of bounds.
  ASSERT_THAT(client.Calls(calls::kSetAudioByShortcut), ElementsAre(Map(R"({"audio_push_by_shortcut_key": 1})")));
  ASSERT_THAT(client.Calls(calls::kSetVideoByShortcut), ElementsAre(Map(R"({"video_push_by_shortcut_key": 0})")));
  // Feeds the payload written by the setter back as the getter's answer, so the two must agree on
  // the key name and on 1 and 0 for the flag.
  client.Answer(calls::kGetAudioByShortcut, client.Calls(calls::kSetAudioByShortcut)[0]);
  client.Answer(calls::kGetVideoByShortcut, client.Calls(calls::kSetVideoByShortcut)[0]);
  EXPECT_TRUE(IsAudioPushOperationByShortcutKey());
  EXPECT_FALSE(IsVideoPushOperationByShortcutKey());
  client.Answer(models::mixed_rollout::kGetShortcutKeyRollout, VariantMap{{"shortcut_key_mix_gray_enable", true}});
  EXPECT_TRUE(GetShortcutKeyMixGrayEnable());
}

TEST(ShortcutKeys, ReportsOnlyKnownItems) {
  platform_test::Client client;
  const Variant global = VariantMap{{"is_global_shortcut_key", 1}};
  ReportShortcutKeyActionVariant(1, &global, false);
  ReportShortcutKeyActionVariant(1, nullptr, false);
  // Five reports give two events. Item 1 without parameters sends nothing, and of these three
  // items one is reported, without the open and global flags it was given.
  for (int item : {-1, 5, 6}) ReportShortcutKeyAction(item, true, true);
  EXPECT_THAT(client.events, ElementsAre(Event{"shortcutkey_switch_video",
                                               {{"is_globalshortcut", "1"}, {"is_open", "0"}, {"c_cpu_arch", "x86"}}},
                                         Event{"shortcutkey_activate_meetingwindow", {{"c_cpu_arch", "x86"}}}));
}

}  // namespace
}  // namespace velmo_common::utils::shortcutkey
