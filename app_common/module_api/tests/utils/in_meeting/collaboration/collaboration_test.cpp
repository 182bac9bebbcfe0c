/*
 * Checks the helpers that read the current collaboration session, choose its title, and decide
 * whether a host may mute or close it. Session facts come from model answers, with defaults when
 * there are none. Closing goes the other way: it sends a peer call whose content tells the
 * starter's side why the session ends.
 */
#include "module_api/utils/in_meeting/collaboration/collaboration.h"

#include <gtest/gtest.h>

#include "framework/models/collaboration.h"
#include "framework/models/members.h"
#include "framework/models/sidebar_apps.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"

namespace velmo_common::utils::collaboration {
namespace {

namespace calls = models::collaboration;
using platform_test::Map;

TEST(Collaboration, ReadsTheRunningSession) {
  platform_test::Client client;
  EXPECT_EQ(GetCurrentCollaborationState(), 0);
  EXPECT_FALSE(IsSelfStarterInCollaboration());

  client.Answer(calls::kGetCollaboration, Map(R"({"state": 2, "is_self_starter": true, "unique_id": "ann"})"));
  EXPECT_EQ(GetCurrentCollaborationState(), 2);
  EXPECT_TRUE(IsSelfStarterInCollaboration());
  EXPECT_TRUE(IsUserStarter("ann"));
  EXPECT_FALSE(IsUserStarter("bob"));
  // A session without "unique_id" yields an empty string, which must not match an empty user id.
  client.Answer(calls::kGetCollaboration, VariantMap{});
  EXPECT_FALSE(IsUserStarter(""));

  client.Answer(calls::kIsAppInCollaboration,
                [](const Variant* app, Variant*) { return app->GetString("open_app_id") == "poll"; });
  EXPECT_TRUE(IsOpenAppInCollaboration("poll"));
  EXPECT_FALSE(IsOpenAppInCollaboration("quiz"));
}

TEST(Collaboration, TitleFallsBackToTheDefault) {
  platform_test::Client client;
  framework::Resource::InitInstance();
  client.texts[0xEC6115B0_id] = "Collaborate";
  EXPECT_EQ(GetCurrentCollaborationTitle(), "Collaborate");
  client.Answer(calls::kGetCollaboration, Map(R"({"open_app_id": "poll"})"));
  // An app's own title wins if it is not empty; the pair with "" shows the fallback to the default
  // text.
  for (const auto& [own, title] : {std::pair{"Vote", "Vote"}, {"", "Collaborate"}}) {
    const Variant app = VariantMap{{"use_together_display", own}};
    client.Answer(models::sidebar_apps::kGetAppByOpenAppId, app);
    EXPECT_EQ(GetCurrentCollaborationTitle(), title);
    EXPECT_EQ(GetOpenAppCollaborationTitle(app), title);
  }
}

TEST(Collaboration, HostsMayMuteOnlyAnOrdinaryStarter) {
  // Muting needs a host or co-host, a running session that someone else started, and a starter who
  // can be looked up and is not a co-host. A null starter registers no answer, so the lookup fails
  // and the result is false.
  const struct {
    const char *self, *starter;
    bool running, self_started, expected;
  } cases[] = {
      {R"({"host": true})", "{}", true, false, true},
      {R"({"co_host": true})", "{}", true, false, true},
      {"{}", "{}", true, false, false},
      {R"({"host": true})", "{}", false, false, false},
      {R"({"host": true})", "{}", true, true, false},
      {R"({"host": true})", R"({"co_host": true})", true, false, false},
      {R"({"host": true})", nullptr, true, false, false},
  };
  for (const auto& c : cases) {
    platform_test::Client client;
    client.Answer(models::members::kGetSelf, Map(c.self));
    if (c.starter) client.Answer(models::members::kGetUserByAppUid, Map(c.starter));
    client.Answer(calls::kIsRunning, c.running);
    client.Answer(calls::kGetCollaboration, VariantMap{{"app_uid", "bob"}, {"is_self_starter", c.self_started}});
    // The pointer difference prints the index of the failing row.
    EXPECT_EQ(CanMuteWebAppCollaborationByHost(), c.expected) << &c - cases;
  }
}

TEST(Collaboration, HostClosesAnotherUsersSession) {
  platform_test::Client client;
  client.Answer(calls::kEndCollaboration, true);
  // An id above 32 bits would show up as a wrong target if it were cut short on the way.
  EXPECT_TRUE(CloseWebAppCollaborationByHost(1ull << 40));
  const Variant sent = client.Last("Model::P2PCall");
  EXPECT_EQ(sent["target"], 1ull << 40);
  // The content is JSON text within the parameter, so both sides are parsed and key order or
  // spacing cannot matter.
  EXPECT_EQ(Map(sent["parameter"].GetString("content")), Map(R"({"__collaboration_deactive_reason": 1})"));

  client.SetModel(models::kCollaboration, nullptr);
  EXPECT_FALSE(CloseWebAppCollaborationByHost(1));
}

}  // namespace
}  // namespace velmo_common::utils::collaboration
