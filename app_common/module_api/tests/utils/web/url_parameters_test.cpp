/*
 * Checks how client and account data are added to web addresses and how the client's language is
 * translated for web pages. Values come from the simulated device functions, the authorization
 * model and the language setting. They are read on each call, so a test can change them between
 * two calls.
 */
#include "module_api/utils/web/url_parameters.h"

#include <gtest/gtest.h>

#include "framework/models/authorization.h"
#include "module_api/utils/foundation/variant.h"
#include "testing/client.h"
#include "util/deviceinfo.h"

namespace velmo_common::utils::web {
namespace {

TEST(UrlParameters, AppendsEncodedClientAndAccountParameters) {
  platform_test::Client client;
  client.Answer(util::deviceinfo::GetFileVersion, std::string("5.2.3.410"));
  client.Answer(util::deviceinfo::GetOSName, std::string("Windows"));
  client.Answer(util::deviceinfo::GetOSVersion, std::string("10 & 11"));
  client.Answer(util::deviceinfo::GetUniqueDeviceId, std::string("id=1"));
  client.Answer(util::deviceinfo::GetDeviceModel, std::string("A#B"));

  // Without login data, app_id and app_uid stay in the address with empty values, and the language
  // is zh-cn. The parameters follow the fragment's route, starting with "?".
  std::string visitor = "https://h.example/x#/route";
  AddCommonParam(visitor);
  EXPECT_EQ(
      visitor,
      "https://h.example/x#/route?client_version=5.2.3.410&os=Windows&os_version=10%20%26%2011&imei=id%3D1&app_id="
      "&app_uid=&c_lang=zh-cn&model=A%23B&district=0");

  client.Answer(models::authorization::kQueryAuthData, VariantMap{{"app_id", "a/1"}, {"app_uid", "u 1"}});
  client.settings["meeting.setting.language"] = "en-us";
  // The address already has a query, so the first added parameter is joined with "&". Values are
  // percent-encoded: the slash becomes %2F and the space %20, not a plus sign.
  std::string user = "https://h.example/x?y=1";
  AddCommonParam(user);
  EXPECT_EQ(user,
            "https://h.example/x?y=1&client_version=5.2.3.410&os=Windows&os_version=10%20%26%2011&imei=id%3D1"
            "&app_id=a%2F1&app_uid=u%201&c_lang=en-us&model=A%23B&district=0");
}

TEST(UrlParameters, KeepsTheDeviceIdFromOtherApplications) {
  platform_test::Client client;
  // The http scheme is recognized in capitals too. A relative path is extended although its query
  // contains a colon, while tel, mailto and other schemes stay as they are.
  const std::pair<std::string, bool> cases[] = {
      {"HTTP://h.example/x", true},  {"/path?a=b:c", true}, {"tel:123", false},
      {"MailTo:a@h.example", false}, {"parlo://x", false},
  };
  for (const auto& [url, is_extended] : cases) {
    std::string extended = url;
    AddCommonParam(extended);
    EXPECT_EQ(extended != url, is_extended) << extended;
  }
}

// Names match by exact case, so EN-US falls back to zh-CN like an empty setting. English is the
// one language here that yields a lang parameter.
TEST(UrlParameters, ConvertsClientLanguagesToWebLanguages) {
  const struct {
    std::string client, web, parameter;
  } languages[] = {
      {"zh-cn", "zh-CN", ""}, {"en-us", "en", "?lang=en"},
      {"zh-tc", "zh-TW", ""}, {"ja", "ja", ""},
      {"ko", "ko", ""},       {"ms", "ms", ""},
      {"ru", "ru", ""},       {"EN-US", "zh-CN", ""},
      {"", "zh-CN", ""},
  };
  platform_test::Client client;
  for (const auto& [name, web, parameter] : languages) {
    client.settings["meeting.setting.language"] = name;
    EXPECT_EQ(GetWebLanguage(), web) << name;
    EXPECT_EQ(GetLanguageParam(), parameter) << name;
  }
}

}  // namespace
}  // namespace velmo_common::utils::web
