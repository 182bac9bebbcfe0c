#include <gmock/gmock.h>

#include "framework/models/app_theme.h"
#include "framework/models/page_scheme.h"
#include "framework/models/security_control.h"
#include "module_api/utils/system/app_theme.h"
#include "module_api/utils/system/module_manifest.h"
#include "module_api/utils/system/plugin_services.h"
#include "module_api/utils/system/scheme_view.h"
#include "module_api/utils/system/security_control.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

using platform_test::Map;
using testing::Each;
using testing::ElementsAre;
using testing::FieldsAre;

TEST(SecurityControl, RestrictsOnlyWhenTheModelReturnsTrue) {
  using namespace security_control;
  namespace calls = models::security_control;
  constexpr auto kChat = velmo::SecurityControl::kControlItemChat;
  platform_test::Client client;
  EXPECT_THAT(GetSecurityControlInfo(kChat), FieldsAre(false, ""));
  client.Answer(calls::kGetControlInfo, Map(R"({"is_under_control": true, "control_tip": "Ask IT"})"));
  EXPECT_THAT(GetSecurityControlInfo(kChat), FieldsAre(true, "Ask IT"));
  client.Answer(calls::kIsUnderControl, 1);
  EXPECT_FALSE(IsUnderSecurityControl(kChat));
  client.Answer(calls::kIsUnderControl, true);
  EXPECT_TRUE(IsUnderSecurityControl(kChat));
  EXPECT_THAT(client.Calls(calls::kIsUnderControl), Each(Variant(3)));
  EXPECT_THAT(client.Calls(calls::kGetControlInfo), Each(Variant(3)));
}

template <class Plugin>
void ExpectFinds(platform_test::Client& client, Plugin* (*get)()) {
  Plugin plugin;
  client.SetPlugin(&plugin);
  EXPECT_EQ(get(), &plugin);
  client.SetPlugin<Plugin>(nullptr);
  EXPECT_EQ(get(), nullptr);
}

TEST(PluginServices, EachAccessorFindsItsPlugin) {
  platform_test::Client client;
  ExpectFinds(client, GetAuthService);
  ExpectFinds(client, GetCoWorkConfigService);
  ExpectFinds(client, GetCommonRedDotService);
  ExpectFinds(client, GetMessagePushService);
  ExpectFinds(client, GetOperationService);
  ExpectFinds(client, GetVirtualBackgroundService);
}

TEST(PluginServices, QuestServiceLivesUntilShutdown) {
  platform_test::Client client;
  const auto first = GetQuestService()->weak_from_this();
  EXPECT_EQ(first.lock().get(), GetQuestService());
  client.Shutdown();
  EXPECT_TRUE(first.expired());
  EXPECT_NE(GetQuestService(), nullptr);
}

TEST(ModuleManifest, ParsesStartParameters) {
  platform_test::Client client;
  const auto manifest = velmo::ParseModuleParams(
      R"({"name": "chat", "version": "1.2", "language": "en", "asset_dir": "assets", "is_default": true})");
  EXPECT_THAT(*manifest, FieldsAre("chat", "1.2", "en", "assets", true, testing::IsEmpty()));
  for (const char* params : {static_cast<const char*>(nullptr), "{}", "[1]", R"({"name": 5})"}) {
    EXPECT_THAT(velmo::ParseModuleParams(params), testing::Pointee(FieldsAre("", "", "", "", false, testing::_)));
  }
  EXPECT_EQ(velmo::ParseModuleParams("{oops"), nullptr);
  EXPECT_THAT(client.TakeLog(1), ElementsAre("parse module config:{oops"));
}

TEST(ModuleManifest, LookupReturnsAFreshCopy) {
  platform_test::Client client;
  std::map<std::string, framework::module::ModuleManifest> manifests;
  manifests["chat"].version = "3";
  client.Answer(&framework::module::IModuleManifestProvider::GetManifests, manifests);
  velmo::GetModuleConfigByName("chat")->version = "changed";
  EXPECT_EQ(velmo::GetModuleConfigByName("chat")->version, "3");
  EXPECT_EQ(velmo::GetModuleConfigByName("unknown")->version, "");
  EXPECT_EQ(velmo::GetModuleConfigByName(nullptr)->version, "");
}

TEST(AppTheme, FollowsTheThemeModel) {
  platform_test::Client client;
  for (int type : {0, 1, 2}) {
    client.Answer(models::app_theme::kGetThemeType, type);
    EXPECT_EQ(IsAppThemeLight(), type == 1);
    EXPECT_EQ(IsAppThemeDark(), type == 2);
  }
  client.Answer(models::app_theme::kGetThemeTypeText, "dark");
  client.Answer(models::app_theme::kIsFollowingSystem, true);
  EXPECT_EQ(GetAppThemeTypeStr(), "dark");
  EXPECT_TRUE(IsThemeFollowSystem());
  EXPECT_FALSE(IsMultiThemeEnabled());
  client.SetModel(models::kAppTheme, nullptr);
  EXPECT_FALSE(IsAppThemeDark());
}

TEST(SchemeView, ChangesTheResultOnlyIfThePageHasAView) {
  platform_test::Client client;
  Variant out = "kept";
  client.Answer(models::page_scheme::kGetSchemeView, VariantMap{});
  EXPECT_FALSE(GetSchemeView("velmo://page/home", out));
  EXPECT_EQ(out, "kept");
  client.Answer(models::page_scheme::kGetSchemeView, VariantMap{{"scheme_view", 42}});
  EXPECT_TRUE(GetSchemeView("velmo://page/home", out));
  EXPECT_EQ(out, 42);
  client.Answer(models::page_scheme::kCaptureSchemeView, "picture");
  EXPECT_TRUE(CaptureSchemeViewImage("velmo://page/home", &out));
  EXPECT_EQ(out, "picture");
  const Variant parameter = VariantMap{{"scheme", "velmo://page/home"}};
  EXPECT_THAT(client.Calls(models::page_scheme::kGetSchemeView), Each(parameter));
  EXPECT_THAT(client.Calls(models::page_scheme::kCaptureSchemeView), ElementsAre(parameter));
}

}  // namespace
}  // namespace velmo_common::utils
