#include "module_api/utils/sidebar/sidebar_app_urls.h"

#include <gmock/gmock.h>

#include "build_settings.h"
#include "framework/models/sidebar_apps.h"
#include "testing/client.h"
#include "util/deviceinfo.h"
#include "utils/web/deceiving_hosts.h"
#include "velmosdk/environment.h"
#include "velmosdk/services.h"

namespace velmo_common::utils::sidebar {
namespace {

using namespace models::sidebar_apps;
using platform_test::Map;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

const std::string kHost = build_settings::kWebHost;
const std::string kPage = "https://" + kHost + "/p";

struct SidebarAppUrls : testing::Test {
  SidebarAppUrls() {
    client.LogIn(Map(R"({"app_uid": "u&1"})"));
    client.Answer(&velmosdk::utils::context::GetCurrentInstanceId, 2);
    client.Answer(&velmosdk::ISignatureService::GetToken, "secret/1");
    client.Answer(&util::deviceinfo::GetFileVersion, "1.2.3.4");
  }

  static std::string Rewritten(std::string url) {
    EXPECT_TRUE(AppendQueryParamsForOpenAppUrl(url));
    return url;
  }

  static std::string Added(const std::string& token = "&c_token=secret%2F1") {
    return "c_app_id=app&c_app_uid=u%261&c_instance_id=2&c_platform=5" + token + "&client_version=1.2.3.4";
  }

  platform_test::Client client;
};

TEST_F(SidebarAppUrls, GetSortedParametersAndLoseNothing) {
  const std::pair<std::string, std::string> cases[] = {
      {"", "?" + Added()},
      {"?z=a%20b&c_platform=9&b=2&empty=&c_token=old", "?b=2&" + Added() + "&z=a%20b"},
      {"?a=1#f", "?a=1&" + Added() + "#f"},
      {"#/r", "#/r?" + Added()},
      {"#/r?x=1", "#/r?" + Added() + "&x=1"},
      {"?a=1#/r?x=1", "?a=1&" + Added() + "#/r?x=1"},
  };
  for (const auto& [before, after] : cases) EXPECT_EQ(Rewritten(kPage + before), kPage + after);
  EXPECT_EQ(client.Last("ISignatureService::GetToken"), Map(R"({"kind": "W9", "flag": 1})"));
}

TEST_F(SidebarAppUrls, GetTheTokenOnlyOverHttpsOnOwnHosts) {
  EXPECT_EQ(Rewritten("https://notes.example/?b=&a=1"), "https://notes.example/?b=&a=1");
  EXPECT_EQ(Rewritten("http://" + kHost), "http://" + kHost + "?" + Added(""));
  std::vector<std::string> urls = {"javascript://" + kHost + "/%0Aalert(1)", "ftp://" + kHost, "//" + kHost};
  for (const std::string& host : web::DeceivingHosts(kHost)) urls.push_back("https://" + host);
  for (const std::string& url : urls) EXPECT_THAT(Rewritten(url), Not(HasSubstr("c_token")));
  EXPECT_THAT(client.Calls("ISignatureService::GetToken"), IsEmpty());
}

TEST_F(SidebarAppUrls, KeepTheirOwnTokenWithoutASignatureService) {
  client.Answer(&velmosdk::utils::service::GetSignatureService, nullptr);
  EXPECT_EQ(Rewritten(kPage + "?c_token=old"), kPage + "?" + Added("&c_token=old"));
}

TEST_F(SidebarAppUrls, ComeFromTheRightRecordUnlessTheCallerGivesOne) {
  const auto record = [](const char* path) { return Variant(VariantMap{{"url", kPage + path}}); };
  client.Answer(kGetAppByOpenAppId, record("/meeting"));
  client.Answer(models::kOutsideSidebarApps, kGetAppByOpenAppId, record("/outside"));
  client.Answer(kGetWebAppCache, record("/cached"));
  client.Answer(kGetAppByExtensionId, Map(R"({"open_app_id": "1"})"));

  Variant params = Map(R"({"extension_id": "notes"})"), result = VariantMap{};
  EXPECT_TRUE(GetOpenAppInfoByExtensionIdWithUrlParams(params, result));
  EXPECT_EQ(params["open_app_id"], "1");
  EXPECT_EQ(result["url"], kPage + "/meeting?" + Added());
  EXPECT_TRUE(GetOpenAppInfoByOpenAppIdWithUrlParams(params, result, true));
  EXPECT_EQ(result["url"], kPage + "/outside?" + Added());
  EXPECT_TRUE(GetWebAppCacheInfoByOpenAppIdWithUrlParams(params, result));
  EXPECT_EQ(result["url"], kPage + "/cached?" + Added());
  params.Set("url", "https://notes.example");
  EXPECT_TRUE(GetOpenAppInfoByOpenAppIdWithUrlParams(params, result, false));
  EXPECT_EQ(result["url"], "https://notes.example");
  EXPECT_THAT(client.TakeLog(), Each(Not(HasSubstr("secret"))));
}

TEST_F(SidebarAppUrls, DoNotExistForNativeUnknownOrIncompleteApps) {
  client.Answer(kGetNativeApps, Map(R"([{"extension_id": "chat", "open_app_id": "2"}])"));
  Variant native = Map(R"({"extension_id": "chat", "open_app_id": "2"})"), result = VariantMap{}, null;
  EXPECT_FALSE(GetOpenAppInfoByOpenAppIdWithUrlParams(native, result, true));
  EXPECT_FALSE(GetWebAppCacheInfoByOpenAppIdWithUrlParams(native, result));
  EXPECT_FALSE(GetOpenAppInfoByExtensionIdWithUrlParams(native, result));
  EXPECT_THAT(client.TakeLog(1),
              ElementsAre("no open app about open_app_id:2", "extension_id is native app, extension_id:chat"));

  Variant params = Map(R"({"extension_id": "notes", "open_app_id": "1"})");
  EXPECT_FALSE(GetOpenAppInfoByOpenAppIdWithUrlParams(params, result, false));
  EXPECT_FALSE(GetOpenAppInfoByExtensionIdWithUrlParams(params, result));
  client.Answer(kGetAppByOpenAppId, Map(R"({"name": "Notes"})"));
  EXPECT_FALSE(GetOpenAppInfoByOpenAppIdWithUrlParams(params, null, false));
  EXPECT_FALSE(GetOpenAppInfoByOpenAppIdWithUrlParams(params, result, false));
  EXPECT_EQ(result, Map(R"({"name": "Notes"})"));
}

}  // namespace
}  // namespace velmo_common::utils::sidebar
