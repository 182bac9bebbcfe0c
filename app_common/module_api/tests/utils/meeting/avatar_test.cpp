#include "module_api/utils/meeting/avatar.h"

#include <gtest/gtest.h>

#include "module_api/utils/meeting/meeting_password.h"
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

TEST(MeetingPassword, HasFourToSixDigits) {
  for (int i = 0; i < 100; ++i) {
    const std::string password = GenerateMeetingPassword();
    EXPECT_TRUE(password.size() >= 4 && password.size() <= 6) << password;
    EXPECT_EQ(password.find_first_not_of("0123456789"), std::string::npos) << password;
  }
}

}  // namespace
}  // namespace velmo_common::utils
