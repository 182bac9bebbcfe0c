/*
 * Checks that the avatar address comes from a successful login query only, with a logged line when
 * it is empty, and that cache paths are stable for one address and differ between two.
 */
#include "module_api/utils/meeting/avatar.h"

#include <gtest/gtest.h>

#include "framework/models/authorization.h"
#include "module_api/utils/foundation/variant.h"
#include "testing/client.h"
#include "util/file.h"

namespace velmo_common::utils {
namespace {

TEST(Avatar, ReturnsTheUrlOnlyIfTheLoginQuerySucceeds) {
  platform_test::Client client;
  const VariantMap login{{"avatar_url", "https://a.example/1"}};
  client.Answer(models::authorization::kQueryAuthData, login);
  EXPECT_EQ(GetAvatar(), "https://a.example/1");
  EXPECT_TRUE(client.log.empty());
  client.Answer(models::authorization::kQueryAuthData, [&](const Variant*, Variant* result) {
    *result = login;
    return false;  // The call fails even though it wrote a result.
  });
  EXPECT_EQ(GetAvatar(), "");
  EXPECT_EQ(client.log.back().text, "avatar is empty");
}

TEST(Avatar, EachUrlHasItsOwnCachePath) {
  platform_test::Client client;
  const std::string path = GetAvatarImagePath("https://a.example/1");
  // Only the directory has to exist once the path is returned; nothing has been stored at the path
  // itself.
  EXPECT_TRUE(util::file::IsFileExist(util::file::GetParentDir(path)));
  EXPECT_EQ(GetAvatarImagePath("https://a.example/1"), path);
  EXPECT_NE(GetAvatarImagePath("https://a.example/2"), path);
}

}  // namespace
}  // namespace velmo_common::utils
