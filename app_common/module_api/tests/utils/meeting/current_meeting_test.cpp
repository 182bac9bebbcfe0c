/*
 * Checks the queries about the current meeting and its abilities against a fake client whose
 * answers each test sets. Without an answer the functions return defaults, and several tests start
 * from that state before they add a meeting. The log is checked as well, since some failures are
 * reported there and others stay silent.
 */
#include "module_api/utils/meeting/current_meeting.h"

#include <gtest/gtest.h>

#include "framework/models/account.h"
#include "framework/models/in_meeting.h"
#include "framework/models/meeting_mode.h"
#include "testing/client.h"
#include "util/crypto.h"
#include "velmosdk/meeting_service.h"
#include "velmosdk/services.h"

namespace velmo_common::utils {
namespace {

using models::in_meeting::kGetCurrentMeeting;
using models::in_meeting::kGetMeetingIdentity;

TEST(CurrentMeeting, ReturnsDefaultsOutsideAMeeting) {
  platform_test::Client client;
  EXPECT_EQ(GetCurrentMeetingItem(), VariantMap());
  EXPECT_EQ(GetCurrentMeetingCodeMask(), 0u);
  EXPECT_EQ(GetCurrentMeetingType(), -1);
  EXPECT_EQ(GetMeetingMode(), 0);
  client.log.clear();
  // The 7 shows that a failed query leaves the output argument untouched.
  uint64_t id = 7;
  EXPECT_FALSE(GetMeetingId(id));
  EXPECT_EQ(id, 7u);
  std::string text = "7";
  EXPECT_FALSE(GetStrMeetingId(text));
  EXPECT_EQ(text, "7");
  // The argument decides whether a missing id is logged: false stays silent, true adds one line.
  EXPECT_EQ(GetMeetingIdOrZero(false), 0u);
  EXPECT_TRUE(client.log.empty());
  EXPECT_EQ(GetMeetingIdOrZero(true), 0u);
  EXPECT_EQ(client.log.size(), 1u);

  client.Answer(&velmosdk::IMeetingService::GetMeetingCode, "123456789");
  EXPECT_EQ(GetCurrentMeetingCode(), "123456789");
  client.Answer(velmosdk::utils::service::GetMeetingService, nullptr);
  EXPECT_EQ(GetCurrentMeetingCode(), "");
}

TEST(CurrentMeeting, ReturnsTheItemIdTypeAndMode) {
  platform_test::Client client;
  const VariantMap item{{"media_set_type", 2}, {"bit_mask_meeting_info_mask_flag", 3}};
  client.Answer(kGetCurrentMeeting, VariantMap{{"result", 0}, {"meeting_item", item}});
  // The top bit does not fit a signed 64-bit number, so a detour through one would show.
  client.Answer(kGetMeetingIdentity, VariantMap{{"meeting_id", uint64_t{1} << 63}});
  client.Answer(models::meeting_mode::kGetMode, [](const Variant*, Variant* mode) {
    *mode = 1;
    return false;  // The return value is ignored.
  });
  EXPECT_EQ(GetCurrentMeetingItem(), item);
  EXPECT_EQ(GetCurrentMeetingCodeMask(), 3u);
  EXPECT_EQ(GetCurrentMeetingType(), 2);
  EXPECT_EQ(GetMeetingIdOrZero(true), uint64_t{1} << 63);
  EXPECT_EQ(GetMeetingMode(), velmo::InMeeting::kMeetingModeScreenShare);

  // A result other than 0 makes the item count as absent, even though the answer still contains
  // it.
  client.Answer(kGetCurrentMeeting, VariantMap{{"result", 6005}, {"meeting_item", item}});
  EXPECT_EQ(GetCurrentMeetingType(), -1);
  EXPECT_EQ(client.log.back().text, "not in meeting");
}

TEST(CurrentMeeting, IsInSameMeetingComparesTheExactCode) {
  platform_test::Client client;
  EXPECT_FALSE(IsInSameMeeting(""));
  client.Answer(models::in_meeting::kIsInMeeting, VariantMap{{"meeting_code", "123456789"}});
  EXPECT_TRUE(IsInSameMeeting("123456789"));
  // Spaces are not stripped, so a code formatted for display does not match.
  EXPECT_FALSE(IsInSameMeeting("123 456 789"));
  const Variant item = VariantMap{{"meeting_code", "123456789"}}, other = VariantMap();
  EXPECT_TRUE(IsInSameMeeting(&item));
  EXPECT_FALSE(IsInSameMeeting(&other));
  EXPECT_FALSE(IsInSameMeeting(nullptr));
}

TEST(CurrentMeeting, ReadsPropertiesFromTheMeetingItem) {
  platform_test::Client client;
  EXPECT_FALSE(IsMeetingAnonymous());
  EXPECT_EQ(client.log.back().text, "meeting_item is null or cleaned");
  const VariantMap item{{"is_anonymous", true}, {"is_open_ippbx", true}, {"ms_meeting_id", "m"}};
  client.Answer(kGetCurrentMeeting, VariantMap{{"result", 0}, {"meeting_item", item}});
  EXPECT_TRUE(IsMeetingAnonymous());
  EXPECT_TRUE(IsMeetingOpenIppbx());
  EXPECT_EQ(GetMsMeetingId(), "m");
  EXPECT_EQ(GetSubMeetingId(), "");
  // The item alone is not enough: without a "result" of 0 its properties are not read.
  client.Answer(kGetCurrentMeeting, VariantMap{{"meeting_item", item}});
  EXPECT_FALSE(IsMeetingOpenIppbx());
}

TEST(CurrentMeeting, IsInternalOnlyWhileInAMeeting) {
  platform_test::Client client;
  // The internal flag on its own does not count, as the meeting check must hold too.
  client.Answer(models::in_meeting::kIsInternalMeeting, true);
  EXPECT_FALSE(IsInInternalMeeting());
  client.Answer(models::in_meeting::kIsInMeeting, true);
  EXPECT_TRUE(IsInInternalMeeting());
}

TEST(CurrentMeeting, DetectsDissolutionByRecycling) {
  platform_test::Client client;
  // The last column is the level of the last log line, with 0 for no line. Data that cannot be
  // decoded or parsed logs at level 1, empty data at 4, and only sub-reason 1 counts as recycling.
  const std::tuple<std::string, bool, int> kData[] = {
      {"", false, 4},
      {"?", false, 1},
      {util::crypto::Encode64("no JSON"), false, 1},
      {util::crypto::Encode64(R"({"sub_reason_code": 2})"), false, 0},
      {util::crypto::Encode64(R"({"sub_reason_code": 1})"), true, 0},
  };
  for (const auto& [data, is_recycled, level] : kData) {
    client.log.clear();
    EXPECT_EQ(IsMeetingDissolveByRecycle(data), is_recycled) << data;
    EXPECT_EQ(client.log.empty() ? 0 : client.log.back().level, level) << data;
  }
}

TEST(MeetingAbility, KeepsTheSignOfStates) {
  // States are returned unsigned, so -1 appears as the number with all 64 bits set.
  constexpr uint64_t kMinusOne = ~uint64_t{0};
  platform_test::Client client;
  client.abilities = {{"record", 1}, {"refused", -1}};
  EXPECT_EQ(GetMeetingAbilityState("record", 5), 1u);
  EXPECT_EQ(GetMeetingAbilityState("refused", 5), kMinusOne);
  // The default keeps its sign in the same way as a stored state.
  EXPECT_EQ(GetMeetingAbilityState("unknown", -1), kMinusOne);
  EXPECT_EQ(client.log.back().level, 3);
  EXPECT_EQ(GetMeetingAbility(nullptr, "record", -1), kMinusOne);
  EXPECT_EQ(client.log.back().level, 1);
  client.SetModel(models::kInMeeting, nullptr);
  EXPECT_EQ(GetMeetingAbilityState("record", 5), 5u);
}

TEST(MeetingAbility, ReturnsTheDefaultOnlyIfUnset) {
  platform_test::Client client;
  // 0 counts as unset and yields the default like a missing ability, while 1 and 2 decide
  // regardless of it. Running both defaults tells these cases apart.
  client.abilities = {{"unset", 0}, {"on", 1}, {"off", 2}};
  for (bool def : {false, true}) {
    EXPECT_EQ(EnableMeetingSettingAbility("missing", def), def);
    EXPECT_EQ(EnableMeetingSettingAbility("unset", def), def);
    EXPECT_TRUE(EnableMeetingSettingAbility("on", def));
    EXPECT_FALSE(EnableMeetingSettingAbility("off", def));
  }
}

TEST(MeetingAbility, DocumentAbilityIsReadFromTheSettingsJson) {
  platform_test::Client client;
  // Broken JSON ends in the same log line as JSON without the "meeting-ability" key, and each
  // failure yields 0.
  const std::tuple<const char*, int, const char*> kSettings[] = {
      {"", 0, "meeting_setting_json is null"},
      {"{broken", 0, "meeting_setting_json have not meeting-ability"},
      {R"({"meeting-ability": []})", 0, "meeting_ability not a map"},
      {R"({"meeting-ability": {"co-ability-docs": 3}})", 3, "meeting item doc ability :3"},
  };
  for (const auto& [json, ability, line] : kSettings) {
    EXPECT_EQ(GetDocAbilityAtMeetingItem(VariantMap{{"meeting_setting_json", json}}), ability);
    EXPECT_EQ(client.log.back().text, line);
  }
}

TEST(MeetingAbility, InvitedMembersOnlyIsDisabledForEducationAccounts) {
  platform_test::Client client;
  EXPECT_FALSE(GetAbilityMeetingInvitedMemberOnlyEnable());
  client.SetSwitch("meeting-ability", "only_invite_members", 1);
  EXPECT_TRUE(GetAbilityMeetingInvitedMemberOnlyEnable());
  // The switch is still on here, so account type 16 alone turns the ability off.
  client.Answer(models::account::kGetAccountType, VariantMap{{"account_type", 16}});
  EXPECT_FALSE(GetAbilityMeetingInvitedMemberOnlyEnable());
}

}  // namespace
}  // namespace velmo_common::utils
