/*
 * Checks that plugins are found by the pair of name and interface, and that a test can swap one
 * out. Lookups go through Query, which also verifies that the result code and the returned pointer
 * agree. Replacements are made on the client and end with it.
 */
#include "velmosdk/plugins.h"

#include <gtest/gtest.h>

#include "testing/client.h"

namespace velmosdk::plugin {
namespace {

template <class Plugin>
Plugin* Query(const char* plugin_name, const char* interface_id) {
  // Starts with an invalid pointer that is not null, so that the check below fails if an
  // unsuccessful lookup leaves the output unwritten.
  auto* plugin = reinterpret_cast<Plugin*>(1);
  auto result = QueryPluginInterface(plugin_name, interface_id, &plugin);
  EXPECT_EQ(result == kSDKResultSuccess, plugin != nullptr);
  return plugin;
}

TEST(Plugins, AreFoundByNameAndInterface) {
  platform_test::Client client;
  EXPECT_TRUE(Query<AuthServicePlugin>("kavrel_office_id", "plugin:auth"));
  EXPECT_TRUE(Query<ProfileServicePlugin>("kavrel_office_id", "plugin:profile"));
  EXPECT_TRUE(Query<ChatServicePlugin>("kavrel_chat", "plugin:chat"));
  EXPECT_TRUE(Query<CommonCoWorkConfigServicePlugin>("kavrel_cowork_config", "plugin:cowork_config"));
  EXPECT_TRUE(Query<CommonRedDotServicePlugin>("kavrel_common_reddot", "plugin:common_reddot"));
  EXPECT_TRUE(Query<MessagePushServicePlugin>("kavrel_message_push", "plugin:message_push"));
  EXPECT_TRUE(Query<CommonOperationServicePlugin>("kavrel_velmo_common_operation", "plugin:common_operation"));
  // Unlike the others, this interface starts with "plugins". Both strings must match what the
  // lookup knows, so keep the spelling.
  EXPECT_TRUE(Query<VirtualBackgroundServicePlugin>("kavrel_media_preprcess", "plugins:virtualbackground"));

  // A known plugin asked for an interface that is not its own gives null without a log entry. The
  // swapped arguments further down match no plugin, and that is logged once, at level 1.
  EXPECT_FALSE(Query<AuthServicePlugin>("kavrel_office_id", "plugin:profile")) << "another type";
  EXPECT_TRUE(client.log.empty());
  EXPECT_FALSE(Query<ChatServicePlugin>("plugin:chat", "kavrel_chat"));
  ASSERT_EQ(client.log.size(), 1u);
  EXPECT_EQ(client.log[0].level, 1);
}

TEST(Plugins, CanBeReplacedOrRemovedByATest) {
  // Declared outside the client's scope, so it outlives the client that refers to it.
  struct OwnChat : ChatServicePlugin {
  } own;
  {
    platform_test::Client client;
    client.SetPlugin(&own);
    EXPECT_EQ(Query<ChatServicePlugin>("kavrel_chat", "plugin:chat"), &own);
    // The type must be spelled out, because nullptr gives the template nothing to deduce it from.
    client.SetPlugin<ChatServicePlugin>(nullptr);
    EXPECT_FALSE(Query<ChatServicePlugin>("kavrel_chat", "plugin:chat"));
  }
  platform_test::Client next;
  EXPECT_TRUE(Query<ChatServicePlugin>("kavrel_chat", "plugin:chat"));
}

}  // namespace
}  // namespace velmosdk::plugin
