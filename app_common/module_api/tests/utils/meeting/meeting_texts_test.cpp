/*
 * Checks two texts that depend on a nickname: the creator's name and the wording shown when the
 * host role is revoked. Both have a fallback for an empty nickname.
 */
#include "module_api/utils/meeting/meeting_texts.h"

#include <gtest/gtest.h>

#include "framework/models/members.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

TEST(MeetingTexts, PrefersTheCreatorsCurrentNickname) {
  platform_test::Client client;
  const auto set_nickname = [&](const char* nickname) {
    client.Answer(models::members::kGetUserByAppUid, VariantMap{{"nickname", nickname}});
  };
  // Without a creator_uid the user cannot be looked up, so the stored nickname is used even though
  // the client has a newer one.
  Variant item = VariantMap{{"creator_nickname", "Ann"}};
  set_nickname("Ann B.");
  EXPECT_EQ(GetMeetingCreatorRealtimeNickName(&item), "Ann");
  item.Set("creator_uid", "u");
  EXPECT_EQ(GetMeetingCreatorRealtimeNickName(&item), "Ann B.");
  EXPECT_EQ(client.Calls(models::members::kGetUserByAppUid)[0], (VariantMap{{"app_uid", "u"}}));
  // An empty answer must not blank out the stored name.
  set_nickname("");
  EXPECT_EQ(GetMeetingCreatorRealtimeNickName(&item), "Ann");
}

TEST(MeetingTexts, HostRevokeWordingNamesTheNewHost) {
  platform_test::Client client;
  framework::Resource::InitInstance();
  client.texts = {{0x6922AC2A_id, "1 {nickname}"}, {0x072B4EE0_id, "2 {nickname}"}, {0x82476E26_id, "revoked"}};
  // Reasons 1 and 2 choose different templates. Reason 2 without a name uses the plain wording,
  // and reason 3 gives no text.
  const std::tuple<int, const char*, const char*> kCases[] = {
      {1, "Ann", "1 Ann"}, {2, "Ann", "2 Ann"}, {2, "", "revoked"}, {3, "Ann", ""}, {3, "", ""}};
  for (const auto& [reason, nickname, text] : kCases) {
    const Variant data = VariantMap{{"reason", reason}, {"new_host_nickname", nickname}};
    EXPECT_EQ(GetHostRevokeWording(&data), text);
  }
  EXPECT_EQ(GetHostRevokeWording(nullptr), "");
}

}  // namespace
}  // namespace velmo_common::utils
