#include "module_api/utils/meeting/meeting_texts.h"

#include <gtest/gtest.h>

#include "framework/models/members.h"
#include "module_api/framework/resource.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

using base::variant::Variant;
using base::variant::VariantMap;
using framework::literals::operator""_id;

TEST(MeetingTexts, CreatorIsCalledByTheNicknameOfToday) {
  platform_test::Client client;
  const auto answer = [&](const char* nickname) {
    client.Answer(models::members::kGetUserByAppUid, VariantMap{{"nickname", nickname}});
  };
  Variant item = VariantMap{{"creator_nickname", "Ann"}};
  answer("Ann B.");
  EXPECT_EQ(GetMeetingCreatorRealtimeNickName(&item), "Ann");
  item.Set("creator_uid", "u");
  EXPECT_EQ(GetMeetingCreatorRealtimeNickName(&item), "Ann B.");
  EXPECT_EQ(client.Calls(models::members::kGetUserByAppUid)[0], (VariantMap{{"app_uid", "u"}}));
  answer("");
  EXPECT_EQ(GetMeetingCreatorRealtimeNickName(&item), "Ann");
}

TEST(MeetingTexts, NameTheNewHost) {
  platform_test::Client client;
  framework::Resource::InitInstance();
  client.texts = {{0x6922AC2A_id, "1 {nickname}"}, {0x072B4EE0_id, "2 {nickname}"}, {0x82476E26_id, "revoked"}};
  const std::tuple<int, const char*, const char*> kCases[] = {
      {1, "Ann", "1 Ann"}, {2, "Ann", "2 Ann"}, {2, "", "revoked"}, {3, "Ann", ""}, {3, "", ""}};
  for (const auto& [reason, nickname, text] : kCases) {
    const Variant data = VariantMap{{"reason", reason}, {"new_host_nickname", nickname}};
    EXPECT_EQ(GetHostRevokeWording(&data), text);
  }
}

TEST(MeetingTexts, ReportsNameTheKindOfMeeting) {
  const std::tuple<uint64_t, int, const char*> kKinds[] = {
      {1, 1, "webinar_recurring"}, {1, 0, "webinar"}, {1, 4, "webinar"}, {2, 0, "one_time"}, {0, 1, "recurring"},
      {0, 2, "parlo_private"},     {0, 4, "cast"},    {0, 3, "unknown"}, {0, -1, "unknown"}};
  for (const auto& [flags, type, word] : kKinds) {
    EXPECT_EQ(GetMeetingDataReportTypeStr(flags, static_cast<velmosdk::kMeetingType>(type)), word);
  }
}

TEST(MeetingTexts, TellOnceWhyThePasswordIsNotRemembered) {
  platform_test::Client client;
  const VariantMap offer{{"auto_remember_password_reason_disable_text", "why"}, {"auto_remember_password_show", true}};
  Variant item = VariantMap{{"need_auth", false}, {"auto_remember_password", offer}};
  EXPECT_EQ(GetAutoRememberPasswordDisableToast(item), "");
  item.Set("need_auth", true);
  EXPECT_EQ(GetAutoRememberPasswordDisableToast(item), "why");
  CleanAutoRememberPasswordDisableToast(item);
  EXPECT_EQ(GetAutoRememberPasswordDisableToast(item), "");
  EXPECT_EQ(item["auto_remember_password"]["auto_remember_password_show"], true);

  Variant other = VariantMap{{"need_auth", true}};
  CleanAutoRememberPasswordDisableToast(other);
  EXPECT_EQ(other, (VariantMap{{"need_auth", true}}));
}

}  // namespace
}  // namespace velmo_common::utils
