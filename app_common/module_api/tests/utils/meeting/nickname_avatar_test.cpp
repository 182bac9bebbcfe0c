/*
 * Checks the short avatar text made from a nickname, under a new and an old rule chosen by a
 * setting that the server can change. Nicknames with nothing usable give "*" and report an event.
 * A cache of recent nicknames keeps that event from being repeated.
 */
#include "module_api/utils/meeting/nickname_avatar.h"

#include <gtest/gtest.h>

#include "testing/client.h"

namespace velmo_common::utils {
namespace {

constexpr char kSetting[] = "user.profile.enable_new_avatar_nickname";

TEST(NicknameAvatar, AppliesTheNewAndTheOldRule) {
  // The new rule takes up to two initials from a spaced name and skips leading digits, so "1st
  // place" gives "SP". The old rule tends to take the last two characters, here "ce".
  const struct {
    std::string nickname, by_new_rule, by_old_rule;
  } cases[] = {
      {"张三丰", "三丰", "三丰"},
      {"李", "李", "李"},
      {"Tom张三", "张三", "张三"},
      {"张abc", "张", "bc"},
      {"12345", "45", "45"},
      {"7", "7", "7"},
      {"a1", "A", "A"},
      {"Tom123", "T", "23"},
      {"john  smith", "JS", "J"},
      {"mary ann lee", "MA", "M"},
      {"1st place", "SP", "ce"},
      {"Tom 2", "T", "T"},
      {"😀!", "*", "*"},
      {"\xE5\xBC", "*", "*"},  // Truncated UTF-8.
      {"", "*", "*"},
  };
  platform_test::Client client;
  for (const auto& [nickname, by_new_rule, by_old_rule] : cases) {
    client.settings[kSetting] = true;
    EXPECT_EQ(GetNicknameAvatar(nickname), by_new_rule) << nickname;
    // The same nickname is asked for again right after the switch, so a cached avatar must not
    // survive a change of rule.
    client.settings[kSetting] = false;
    EXPECT_EQ(GetNicknameAvatar(nickname), by_old_rule) << nickname;
  }
}

TEST(NicknameAvatar, ReportsAFailureOnceWhileTheNicknameIsCached) {
  platform_test::Client client;
  GetNicknameAvatar("?");
  GetNicknameAvatar("?");
  ASSERT_EQ(client.events.size(), 1u);
  EXPECT_EQ(client.events[0].name, "e#avatar_nickname_error_case");
  EXPECT_EQ(client.events[0].properties["avatar_nickname"], "?");

  for (int i = 2; i <= 100; ++i) GetNicknameAvatar(std::string(i, '?'));
  GetNicknameAvatar("?");  // The oldest entry becomes the newest.
  GetNicknameAvatar("!");
  EXPECT_EQ(client.events.size(), 101u);
  GetNicknameAvatar("?");
  EXPECT_EQ(client.events.size(), 101u);
  GetNicknameAvatar("??");  // This one was evicted.
  EXPECT_EQ(client.events.size(), 102u);
}

TEST(NicknameAvatar, ServerChoosesTheRule) {
  platform_test::Client client;
  client.SetSwitch("profile", "enable_new_avatar_nickname", 0);  // Not a bool, so it is ignored.
  EXPECT_EQ(GetNicknameAvatar("Tom123"), "T");
  client.SetSwitch("profile", "enable_new_avatar_nickname", false);
  EXPECT_EQ(GetNicknameAvatar("Tom123"), "23");
  // The server's choice is also written to the local setting.
  EXPECT_EQ(client.settings[kSetting], false);
}

}  // namespace
}  // namespace velmo_common::utils
