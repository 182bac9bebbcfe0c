#include "module_api/utils/sidebar/web_app_info.h"

#include <gmock/gmock.h>

#include "testing/client.h"

namespace velmo_common::utils {
namespace {

using platform_test::Map;

constexpr char kApp[] = R"({"extension_id": ".x", "open_app_id": "7", "url": "https://a.example/?token=secret",
                            "name": "Poll", "width": 1.5, "private": true})";

TEST(WebAppInfo, SharesOnlyKnownMembersAndPrefixesTheIdOnce) {
  platform_test::Client client;
  const Variant shared = ConvertToIMShareAppInfo(Map(kApp));
  EXPECT_EQ(shared, Map(R"({"extension_id": "extension:web_app.sidebar_tab_in_meeting.x", "open_app_id": "7",
      "url": "https://a.example/?token=secret", "name": "Poll", "desc": "", "icon": "", "corp_id": "", "width": 1.5})"));
  EXPECT_EQ(ConvertToIMShareAppInfo(shared), shared);
}

TEST(WebAppInfo, RejectsIncompleteAppsWithoutLoggingTheQuery) {
  platform_test::Client client;
  for (const char* key : {"extension_id", "open_app_id", "url"}) {
    Variant app = Map(kApp);
    app.Set(key, "");
    EXPECT_FALSE(IsValidBasicInfo(app)) << key;
    EXPECT_TRUE(ConvertToIMShareAppInfo(app).IsNull()) << key;
  }
  EXPECT_FALSE(IsValidBasicInfo(5));
  EXPECT_TRUE(ConvertToIMShareAppInfo(5).IsNull());
  const auto errors = client.TakeLog(1);
  EXPECT_EQ(errors.size(), 5u);
  EXPECT_THAT(errors, testing::Each(testing::Not(testing::HasSubstr("secret"))));
}

TEST(WebAppInfo, WindowSizeComesFromTheServerOrDefaults) {
  platform_test::Client client;
  const char* defaults = R"({"kept": 1, "wnd_min_width": 375, "wnd_min_height": 360, "wnd_default_width": 1280,
                             "wnd_default_height": 800})";
  const std::pair<const char*, const char*> cases[] = {
      {"", defaults}, {"{oops", defaults}, {R"({"wnd_min_width": 9})", R"({"wnd_min_width": 9})"}};
  for (const auto& [config, expected] : cases) {
    client.SetSwitch("open_web_app", "open_app_multi_tab_wnd_size", config);
    Variant out = VariantMap{{"kept", 1}};
    GetMultiTabWindowSize(out);
    EXPECT_EQ(out, Map(expected));
  }
}

}  // namespace
}  // namespace velmo_common::utils
