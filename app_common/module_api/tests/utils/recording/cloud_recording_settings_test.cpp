/*
 * Checks how the cloud recording settings are assembled from server switches, how the current
 * meeting overrides them, and how the user's changes are written back as switches. It also covers
 * the values read for a meeting's recording and the red dot for multi mode. Switches, abilities
 * and model answers go in through a platform_test::Client; maps, flags and recorded model calls
 * come out. Many switches use 1 and 2 instead of booleans, and which of the two means "on" differs
 * between them.
 */
#include "module_api/utils/recording/cloud_recording_settings.h"

#include <gmock/gmock.h>

#include "framework/models/recording.h"
#include "framework/models/ui_control_config.h"
#include "module_api/utils/recording/multi_mode_red_dot.h"
#include "testing/client.h"

namespace velmo_common::utils::record {
namespace {

// Value 1 makes type 1 unavailable, 2 makes it available.
constexpr char kLockSwitch[] = "auto-record-host-designation-lock";
// Value 1 makes type 3 unavailable and 2 makes it available, despite the word "disable" in the
// name.
constexpr char kLayoutSwitch[] = "auto-record-host-designation-layout-disable";

Variant GetSetting() {
  Variant record;
  GetCloudRecordSetting(record);
  return record;
}

TEST(CloudRecordSetting, ReturnsDefaultsOnceTheServerEnablesIt) {
  platform_test::Client client;
  // Until the switch is on, this flag is the only key, so callers have to test it before they read
  // other settings.
  EXPECT_EQ(GetSetting(), (VariantMap{{"cloud_record_setting_enable", false}}));
  client.SetSwitch("recording", "cloud-record-switch", 1);
  // The whole map is compared, so a new setting has to be added here with its default. With the
  // lock and layout switches unset, both options count as enabled and the type is 2.
  VariantMap usual{
      {"cloud_record_setting_enable", true},
      {"cloud_record_setting_use_new_ui", false},
      {"cloud_record_fixed_mode_checked", true},
      {"cloud_record_fixed_mode_type", 2},
      {"cloud_record_fixed_mode_host_lock_enable", true},
      {"cloud_record_fixed_mode_host_layout_enable", true},
      {"cloud_record_fixed_mode_lock", false},
      {"cloud_record_fixed_mode_lock_alert", ""},
      {"cloud_record_fixed_mode_pulldown_lock", false},
      {"cloud_record_multi_mode_enable", false},
      {"cloud_record_multi_mode_shared_screen_checked", false},
      {"cloud_record_multi_mode_speaker_checked", false},
      {"cloud_record_multi_mode_lock", false},
      {"cloud_record_multi_mode_lock_alert", ""},
      {"cloud_record_audio_checked", false},
      {"cloud_record_audio_lock", false},
      {"cloud_record_audio_lock_alert", ""},
  };
  EXPECT_EQ(GetSetting(), usual);
}

TEST(CloudRecordSetting, UnavailableTypesFallBackToNoDesignation) {
  const struct {
    int lock_switch, layout_switch, wanted, type;
  } cases[] = {{2, 2, 1, 1}, {2, 2, 3, 3}, {1, 2, 1, 2}, {1, 2, 3, 3}, {2, 1, 3, 2}, {2, 1, 4, 4}, {1, 1, 1, 2}};
  // With the lock switch at 1, a wanted type 1 falls back to 2 while type 3 is kept. With the
  // layout switch at 1, type 3 falls back instead, and type 4 passes through unchanged.
  for (const auto& test : cases) {
    SCOPED_TRACE(&test - cases);
    platform_test::Client client;
    client.SetSwitch("recording", "cloud-record-switch", 1);
    client.SetSwitch("recording", kLockSwitch, test.lock_switch);
    client.SetSwitch("recording", kLayoutSwitch, test.layout_switch);
    client.SetSwitch("recording", "cloud-record-host-lock", test.wanted);
    EXPECT_EQ(GetAbilityAutoRecordHostLockValue(), test.type);
    // If both options are unavailable there is nothing to choose, and the map holds no type. The
    // last row expects that, although GetAbilityAutoRecordHostLockValue still returns 2.
    const bool has_choice = test.lock_switch == 2 || test.layout_switch == 2;
    EXPECT_EQ(GetSetting()["cloud_record_fixed_mode_type"], has_choice ? Variant(test.type) : Variant());
  }
}

TEST(CloudRecordSetting, CurrentMeetingOverridesTheHostLayoutSwitch) {
  platform_test::Client client;
  client.abilities[kLayoutSwitch] = 1;
  EXPECT_FALSE(IsAbilityAutoRecordLayoutEnable());
  // Now the switch and the meeting's ability disagree, so only the ability can explain the result.
  client.SetSwitch("recording", kLayoutSwitch, 1);
  client.abilities[kLayoutSwitch] = 2;
  EXPECT_TRUE(IsAbilityAutoRecordLayoutEnable());
}

TEST(CloudRecordSetting, WritesBackWhatTheUserChanged) {
  platform_test::Client client;
  // Anything but a map has to be ignored without a model call, rather than sent as an empty
  // update.
  SetCloudRecordSetting("no map");
  EXPECT_TRUE(client.calls.empty());

  // The lock is not written back, and neither are settings that the record lacks, such as the one
  // for the shared screen.
  const VariantMap record{{"cloud_record_fixed_mode_type", 3},
                          {"cloud_record_fixed_mode_checked", false},
                          {"cloud_record_multi_mode_speaker_checked", true},
                          {"cloud_record_audio_checked", 1},  // Not a bool, so it counts as false.
                          {"cloud_record_audio_lock", true}};
  SetCloudRecordSetting(record);
  // Here true becomes 1 and false becomes 2. Two keys change their names: the type goes to
  // "cloud-record-host-lock" and the audio check to "record-audio".
  const VariantMap switches{{"cloud-record-host-lock", 3},
                            {"cloud_record_fixed_mode_checked", 2},
                            {"cloud_record_multi_mode_speaker_checked", 1},
                            {"record-audio", 2}};
  // Exactly one call is expected, so the changes have to travel in a single update.
  EXPECT_THAT(client.Calls(models::ui_control_config::kUpdateSwitches),
              testing::ElementsAre(VariantMap{{"update_groups", VariantMap{{"recording", switches}}}}));
}

TEST(CloudRecordSetting, OldUiNeedsOnlyThePulldownLockToDisableAll) {
  const struct {
    bool use_new_ui, type, fixed, multi, is_locked;
  } cases[] = {{false, true, false, false, true}, {false, false, true, true, false}, {true, true, true, true, true},
               {true, false, true, true, false},  {true, true, false, true, false},  {true, true, true, false, false}};
  // The old UI looks at the pulldown lock alone: it suffices in the first row, and the other two
  // locks don't replace it in the second. The new UI needs all three, so clearing one of them in
  // each of the last three rows gives false.
  for (const auto& test : cases) {
    const VariantMap record{{"cloud_record_setting_use_new_ui", test.use_new_ui},
                            {"cloud_record_fixed_mode_pulldown_lock", test.type},
                            {"cloud_record_fixed_mode_lock", test.fixed},
                            {"cloud_record_multi_mode_lock", test.multi}};
    EXPECT_EQ(IsMultiRecordAllDisable(record), test.is_locked) << &test - cases;
  }
}

TEST(CloudRecordSetting, ReadsTheCurrentMeetingsSettings) {
  platform_test::Client client;
  EXPECT_EQ(GetCloudRecordInMeetingSetting(), VariantMap());
  client.Answer(models::recording::kGetCloudRecordSetting, [](const Variant*, Variant* setting) {
    setting->Set("cloud_record_fixed_mode_type", 3);
    return false;  // The return value is ignored.
  });
  EXPECT_EQ(GetCloudRecordInMeetingSetting().GetInt32("cloud_record_fixed_mode_type"), 3);

  EXPECT_EQ(GetLookAngleTypeWhenBeginCloudRecord(), 0);
  client.Answer(models::recording::kGetLookAngleAtStart, int64_t{3});
  EXPECT_EQ(GetLookAngleTypeWhenBeginCloudRecord(), 3);
  // A negative answer becomes 0, the same result as without an answer.
  client.Answer(models::recording::kGetLookAngleAtStart, int64_t{-1});
  EXPECT_EQ(GetLookAngleTypeWhenBeginCloudRecord(), 0);
}

TEST(MultiModeRedDot, ReportsAChangeOnceWhenBothSwitchesAreOn) {
  platform_test::Client client;
  Variant params;
  // Starts as true, so the first call has to write false.
  bool is_changed = true;
  HandleRedDotRelatedAbilityConfigChanged(is_changed);
  EXPECT_FALSE(is_changed);

  for (const auto& ability : GetRedDotRelatedAbilityConfig()) {
    GetRedDotExtraParams(params);
    // Checked before the next switch is set, so the guide must still be "0" while one is missing.
    EXPECT_EQ(params, (VariantMap{{"record_multi_mode_guide", "0"}}));
    // The value for "on" is 1 for cloud-record-switch but 2 otherwise.
    client.SetSwitch(ability.group, ability.name, ability.name == "cloud-record-switch" ? 1 : 2);
    HandleRedDotRelatedAbilityConfigChanged(is_changed);
  }
  // Holds the result of the last pass, in which the last missing switch was set.
  EXPECT_TRUE(is_changed);
  GetRedDotExtraParams(params);
  EXPECT_EQ(params, (VariantMap{{"record_multi_mode_guide", "1"}}));
  HandleRedDotRelatedAbilityConfigChanged(is_changed);
  EXPECT_FALSE(is_changed);
}

}  // namespace
}  // namespace velmo_common::utils::record
