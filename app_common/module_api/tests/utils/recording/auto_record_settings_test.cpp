/*
 * Checks the map that GetAutoRecordSettingConfig fills for a personal account, for an enterprise
 * and for a server that turns the feature off. The tests put switches and model answers into a
 * platform_test::Client, call GetSetting and compare fields. The client has to be configured
 * before that call, because the function under test takes nothing but its output variant. For
 * enterprises, two tables combine the available kinds of recording, the policy with its lock, and
 * the user's own switches.
 */
#include "module_api/utils/recording/auto_record_settings.h"

#include <gmock/gmock.h>

#include "framework/models/account.h"
#include "framework/models/pre_meeting.h"
#include "testing/client.h"

namespace velmo_common::utils::record {
namespace {

using platform_test::Map;

Variant GetSetting() {
  Variant setting;
  GetAutoRecordSettingConfig(setting);
  return setting;
}

TEST(AutoRecord, CanBeTurnedOffByTheServer) {
  platform_test::Client client;
  client.SetSwitch("recording", "auto_record_ability_enabled", false);
  // The whole map is compared, so no field besides "enabled" may be present.
  EXPECT_EQ(GetSetting(), Map(R"({"enabled": false})"));
}

TEST(AutoRecord, APersonalAccountKeepsItsFirstDefaultTrigger) {
  platform_test::Client client;
  client.LogIn();
  client.Answer(models::account::kIsPersonalAccount, true);
  EXPECT_EQ(GetSetting(), Map(R"({"enabled": true, "checked": false, "type": 2, "style": 0,
      "enable_member_or_host_auto_record": false, "member_or_host_auto_record_type": 0})"));

  // Reads the setting anew on each call, so an expectation sees the switches set just before it.
  const auto trigger = [] { return GetSetting().GetInt32("member_or_host_auto_record_type"); };
  client.SetSwitch("recording", "enable_member_or_host_auto_record", true);
  client.SetSwitch("recording", "user_auto_record_switch", 1);
  EXPECT_EQ(trigger(), 1);
  // Trigger 1 came from user_auto_record_switch 1 and is kept for this account, so changing the
  // switch to 2 has no effect.
  client.SetSwitch("recording", "user_auto_record_switch", 2);
  EXPECT_EQ(trigger(), 1);
  // Another app_uid has no kept trigger yet, so it gets one from the current switch value, 2.
  client.LogIn(Map(R"({"app_uid": "other"})"));
  EXPECT_EQ(trigger(), 2);
  // An explicit type beats the kept trigger: 1 replaces 2 for the same account.
  client.SetSwitch("recording", "member_or_host_auto_record_type", 1);
  EXPECT_EQ(trigger(), 1);
}

TEST(AutoRecord, AnEnterpriseCombinesItsPolicyWithTheUsersChoice) {
  // The enterprise's preset is always "checked" and "local".
  const struct {
    bool cloud, local, locked;
    int user_switch, user_type;
    // Variants, because an empty one means a field without a value: the first row has neither
    // cloud nor local recording.
    Variant style, checked, type;
  } cases[] = {
      {false, false, true, 1, 1, {}, {}, {}},  {true, true, false, 0, 0, 1, true, 1},
      {true, true, false, 2, 2, 1, false, 2},  {true, true, true, 2, 2, 1, true, 1},
      {true, false, false, 1, 1, 0, false, 2}, {true, false, false, 1, 2, 0, true, 2},
      {true, false, false, 0, 1, 0, true, 2},  {false, true, false, 1, 2, 0, false, 1},
      {false, true, true, 1, 2, 0, true, 1},
  };
  // Style is 1 if both kinds are available and 0 if only one is. In the fifth row the user
  // switched on type 1 (local), but only cloud is available: the type becomes 2 and checked is
  // false. With user_switch 0, the seventh row keeps the preset's check and only the type moves to
  // 2.
  for (const auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    platform_test::Client client;
    // The policy below grants local recording in each row, so the expected local_record_ability
    // can only come from this switch.
    client.SetSwitch("default", "enable_record_ability_new", c.local);
    client.SetSwitch("recording", "user_auto_record_switch", c.user_switch);
    client.SetSwitch("recording", "user_auto_record_type", c.user_type);
    client.Answer(models::pre_meeting::kGetAutoRecordConfig, VariantMap{{"cloud_record_ability", c.cloud},
                                                                        {"local_record_ability", true},
                                                                        {"auto_record_lock", c.locked},
                                                                        {"auto_record_check", true},
                                                                        {"auto_record_default", 1}});
    const Variant setting = GetSetting();
    EXPECT_EQ(setting["enabled"], c.cloud || c.local);
    EXPECT_EQ(setting["local_record_ability"], c.local);
    EXPECT_EQ(setting["locked"], c.locked);
    EXPECT_EQ(setting["style"], c.style);
    EXPECT_EQ(setting["checked"], c.checked);
    EXPECT_EQ(setting["type"], c.type);
  }
}

TEST(AutoRecord, AnEnterprisePolicyAppliesUnlessTheUserOverridesIt) {
  const struct {
    const char* policy;
    int user_switch, user_type;
    bool checked;
    int type;
    bool any_member_starts;
  } cases[] = {
      {"{}", 0, 0, false, 2, false},
      {R"({"auto_record_check": true})", 0, 0, true, 2, false},
      {R"({"auto_record_default": 1})", 0, 0, false, 1, false},
      {R"({"auto_record_default": 3})", 0, 0, false, 2, false},
      {R"({"auto_record_cloud_start_member_join": true})", 0, 0, false, 2, true},
      {R"({"auto_record_check": false, "auto_record_default": 2})", 1, 1, true, 1, false},
      {R"({"auto_record_check": false, "auto_record_default": 2, "auto_record_lock": true})", 1, 1, false, 2, false},
  };
  // Without a usable default the type is 2: both "{}" and the value 3 lead there. The last two
  // rows hold the same user choice, on and local, which beats the policy's false and 2 unless
  // auto_record_lock is set.
  for (const auto& c : cases) {
    SCOPED_TRACE(c.policy);
    platform_test::Client client;
    client.SetSwitch("default", "enable_record_ability_new", true);
    client.SetSwitch("recording", "user_auto_record_switch", c.user_switch);
    client.SetSwitch("recording", "user_auto_record_type", c.user_type);
    Variant policy = Map(c.policy);
    // Added to each row after parsing, so both types can be chosen.
    policy.Set("cloud_record_ability", true);
    policy.Set("local_record_ability", true);
    client.Answer(models::pre_meeting::kGetAutoRecordConfig, policy);
    const Variant setting = GetSetting();
    EXPECT_EQ(setting["checked"], c.checked);
    EXPECT_EQ(setting["type"], c.type);
    EXPECT_EQ(setting["auto_start_when_any_member_join"], c.any_member_starts);
  }
}

}  // namespace
}  // namespace velmo_common::utils::record
