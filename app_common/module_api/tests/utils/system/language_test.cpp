#include "module_api/utils/system/language.h"

#include <gtest/gtest.h>

#include "testing/client.h"

namespace velmo_common::utils {
namespace {

TEST(Language, DefaultsToChinese) {
  platform_test::Client client;
  std::string language = "ja";
  GetVersionLanguage(language);
  EXPECT_EQ(language, "ja");
  EXPECT_TRUE(IsChineseVersion());
  EXPECT_FALSE(IsEnglishVersion());

  client.settings["meeting.setting.language"] = "en-us";
  GetVersionLanguage(language);
  EXPECT_EQ(language, "en-us");
  EXPECT_FALSE(IsChineseVersion());
  EXPECT_TRUE(IsEnglishVersion());
  EXPECT_FALSE(IsChineseVersion("zh-CN"));
}

TEST(Language, IsSavedForTheInstaller) {
  platform_test::Client client;
  EXPECT_EQ(system::GetGloabalizationLanguage(), "zh-cn");
  system::SetGloabalizationLanguage("en");
  EXPECT_EQ(system::GetGloabalizationLanguage(), "en");
}

}  // namespace
}  // namespace velmo_common::utils
