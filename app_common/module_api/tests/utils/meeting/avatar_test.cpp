#include "module_api/utils/meeting/avatar.h"

#include <gtest/gtest.h>

#include "testing/client.h"
#include "util/file.h"

namespace velmo_common::utils {
namespace {

TEST(Avatar, IsKeptInAFileOfItsOwn) {
  platform_test::Client client;
  const std::string path = GetAvatarImagePath("https://a.example/1");
  EXPECT_TRUE(util::file::IsFileExist(util::file::GetParentDir(path)));
  EXPECT_EQ(GetAvatarImagePath("https://a.example/1"), path);
  EXPECT_NE(GetAvatarImagePath("https://a.example/2"), path);
}

}  // namespace
}  // namespace velmo_common::utils
