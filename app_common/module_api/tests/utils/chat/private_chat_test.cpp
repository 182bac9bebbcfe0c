/*
 * Checks how the private chat helpers determine the partner, the chat permission and the waiting
 * room users. Each test creates a client and sets the answers that the helpers get from the
 * models, then compares what they return. A later answer to the same call replaces the earlier
 * one, which lets the loops run through their cases with one client.
 */
#include "module_api/utils/chat/private_chat.h"

#include <gmock/gmock.h>

#include "framework/models/chat_policy.h"
#include "framework/models/members.h"
#include "framework/models/private_chat.h"
#include "framework/models/self_info.h"
#include "testing/client.h"

namespace velmo_common::utils::privatechatrecord {
namespace {

namespace calls = models::private_chat;
using platform_test::Map;

TEST(PrivateChat, ReceiverTypeFollowsTheSelection) {
  platform_test::Client client;
  // Without a status the type is 2, even if there is an account. Status 0 gives 1 with an account
  // and 0 without, and status 3 is passed on as it is.
  const std::pair<const char*, int> cases[] = {{"null", 2},
                                               {R"({"app_uid": "u"})", 2},
                                               {R"({"status": 0})", 0},
                                               {R"({"status": 0, "app_uid": "u"})", 1},
                                               {R"({"status": 3, "app_uid": "u"})", 3}};
  for (const auto& [json, type] : cases) {
    client.Answer(calls::kGetPartner, Map(json));
    EXPECT_EQ(GetChatReceiverType(), type) << json;
  }
}

TEST(PrivateChat, UniqueIdTakesPrecedenceOverTheAccount) {
  platform_test::Client client;
  const Variant ann = Map(R"({"unique_id": "1", "app_id": "a", "app_uid": "u"})");
  client.Answer(calls::kSetPartner, true);
  EXPECT_TRUE(SerPrivateChatUserInfo(&ann));
  // Feeds back exactly what the setter sent, so the test also proves that the stored form can be
  // read again.
  client.Answer(calls::kGetPartner, client.Calls(calls::kSetPartner).at(0));
  EXPECT_TRUE(IsPrivateChatUser(Map(R"({"unique_id": "1"})")));
  // The differing unique id decides although the account matches. The account counts only when the
  // user has no unique id, and then both of its parts must match.
  EXPECT_FALSE(IsPrivateChatUser(Map(R"({"unique_id": "2", "app_id": "a", "app_uid": "u"})")));
  EXPECT_TRUE(IsPrivateChatUser(Map(R"({"app_id": "a", "app_uid": "u"})")));
  EXPECT_FALSE(IsPrivateChatUser(Map(R"({"app_id": "b", "app_uid": "u"})")));
  std::string app_id, app_uid;
  GetPrivateChatUserInfoForAppIdAndAppUid(app_id, app_uid);
  EXPECT_EQ(app_id + app_uid, "au");
}

TEST(PrivateChat, PolicyRestrictsEveryoneButHosts) {
  platform_test::Client client;
  // The index is the policy, from 0 to 11, and 0 means that there is no wording.
  const uint32_t wordings[] = {0,          0x3CC5628F, 0x9FB63A1D, 0x40B834D4, 0,          0x3CC5628F,
                               0x9FB63A1D, 0x40B834D4, 0x40B834D4, 0x40B834D4, 0x40B834D4, 0};
  for (uint32_t policy = 0; policy < std::size(wordings); ++policy) {
    SCOPED_TRACE(policy);
    client.Answer(models::chat_policy::kGetChatPolicy, policy);
    client.Answer(models::self_info::kIsHostOrCoHost, false);
    // A wording does not imply a ban: policies 8 and 9 share the wording of 10, yet only 10 stops
    // the chat.
    EXPECT_EQ(IsCanChat(), policy != 3 && policy != 7 && policy != 10);
    client.Answer(models::self_info::kIsHostOrCoHost, true);
    EXPECT_TRUE(IsCanChat());
    // Starts at 0 because that is the value expected for policies without a wording.
    int id = 0;
    EXPECT_EQ(GetNotAllowedPrivateChatWordingID(velmo::PrivateChatAuthority::AllowChatPolicy{policy}, id),
              wordings[policy] != 0);
    EXPECT_EQ(static_cast<uint32_t>(id), wordings[policy]);
  }
}

TEST(PrivateChat, AttendeesCannotSendImagesToPanelists) {
  platform_test::Client client;
  // Only the combination of status 4 and role 7 is refused; either one alone still allows images.
  const std::tuple<int, int, bool> cases[] = {{4, 7, false}, {2, 7, true}, {4, 1, true}};
  for (const auto& [status, role, allowed] : cases) {
    client.Answer(calls::kGetPartner, VariantMap{{"status", status}});
    client.Answer(models::members::kGetSelf, VariantMap{{"role_type", role}});
    EXPECT_EQ(IsCanSendImageMessage(), allowed) << status << ", " << role;
  }
}

TEST(PrivateChat, FindsUsersInTheWaitingRoom) {
  platform_test::Client client;
  client.Answer(models::members::kGetWaitingRoomUsers, Map(R"([{"user_id": "ann"}, {"user_id": "bob"}])"));
  EXPECT_TRUE(UserIsInWaitingRoom("ann"));
  EXPECT_FALSE(UserIsInWaitingRoom("eve"));
  // The helper must hand an empty array to the call as its initial result.
  EXPECT_THAT(client.InitialResults(models::members::kGetWaitingRoomUsers), testing::Each(Map("[]")));
}

}  // namespace
}  // namespace velmo_common::utils::privatechatrecord
