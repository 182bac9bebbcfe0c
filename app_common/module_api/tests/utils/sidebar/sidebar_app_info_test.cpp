/*
 * Checks the functions that read sidebar app records: single fields, rights, supported positions,
 * debugging, share info and toolbar lists. They ask a model for a record by open app id or
 * extension id, then convert the fields and put a default where one is missing or has the wrong
 * type. The tests change the prepared record between calls, so the results follow the model's
 * current answer.
 */
#include "module_api/utils/sidebar/sidebar_app_info.h"

#include <gmock/gmock.h>

#include "framework/models/sidebar_apps.h"
#include "testing/client.h"

namespace velmo_common::utils::sidebar {
namespace {

using namespace models::sidebar_apps;
using namespace velmo::SidebarApp;
using platform_test::Map;
using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr uint64_t kAllBits = ~uint64_t{0};

struct SidebarAppInfo : testing::Test {
  platform_test::Client client;
};

TEST_F(SidebarAppInfo, NeedsAnIdAndAMap) {
  // The record exists, so the failures below come from the parameters alone, and no model may be
  // called for them.
  client.Answer(kGetAppByOpenAppId, Map(R"({"name": "Notes"})"));
  Variant null, map = VariantMap{};
  EXPECT_FALSE(GetOpenAppInfoByOpenAppId("1", null, false));
  EXPECT_FALSE(GetWebAppCacheInfoByOpenAppId("", map));
  EXPECT_FALSE(IsExistOpenAppInfo("", false));
  EXPECT_FALSE(GetShareInfoByOpenAppId("1", null));
  EXPECT_TRUE(GetSidebarAppInfoValueByAppIdAndKey("1", "").IsNull());
  EXPECT_THAT(client.calls, IsEmpty());
  // Five calls fail but four lines are logged, because the lookup with an empty key just returns
  // null.
  EXPECT_THAT(client.TakeLog(1), ElementsAre("get open app info failed, params error! open_app_id = 1",
                                             "get web app cache info failed, params error! open_app_id = ",
                                             "call is exist open app info failed! open_app_id error!",
                                             "get share info failed, params error! open_app_id = 1"));

  EXPECT_TRUE(IsExistOpenAppInfo("1", false));
  // The flag sends the question to the outside model, which has no record, so the sidebar model is
  // asked only once.
  EXPECT_FALSE(IsExistOpenAppInfo("1", true));
  EXPECT_THAT(client.InitialResults(kGetAppByOpenAppId), ElementsAre(map));
}

TEST_F(SidebarAppInfo, FieldsOfTheWrongTypeCountAsMissing) {
  client.Answer(kGetAppByOpenAppId, Map(R"({"name": "Notes", "corp_id": 7})"));
  EXPECT_EQ(GetAppNameByAppId("1"), "Notes");
  EXPECT_EQ(GetOpenAppCorpIdByAppId("1"), "");
  EXPECT_THAT(client.TakeLog(), ElementsAre("get open app corp id by app id failed! open_app_id = 1"));

  // Numbers are not accepted as booleans here, so both fields count as missing. The defaults
  // differ: an app is then taken as local but not as resident, which is why 0 gives true and 1
  // gives false.
  client.Answer(kGetAppByExtensionId, Map(R"({"is_local_data": 0, "is_resident": 1})"));
  EXPECT_TRUE(IsLocalAppInfoByExtensionId("notes"));
  EXPECT_FALSE(IsResidentAppByExtensionId("notes"));
  client.Answer(kGetAppByExtensionId, Map(R"({"is_local_data": false, "is_resident": true})"));
  EXPECT_FALSE(IsLocalAppInfoByExtensionId("notes"));
  EXPECT_TRUE(IsResidentAppByExtensionId("notes"));
  EXPECT_THAT(client.InitialResults(kGetAppByExtensionId), Each(Map("{}")));
}

// Rights are stored as decimal text. Leading blanks and trailing letters are tolerated, so the
// second case reads 12. A negative or too large number must give 0: wrapping -1 or clamping an
// overflow to the maximum would set all 64 bits and so grant every right. A plain number instead
// of text also gives 0.
TEST_F(SidebarAppInfo, MalformedRightsGrantNothing) {
  const std::pair<Variant, uint64_t> cases[] = {
      {"6", 6},  {" \t12abc", 12}, {"18446744073709551615", kAllBits}, {"18446744073709551616", 0},
      {"-1", 0}, {"", 0},          {"99999999999999999999999", 0},     {6, 0},
  };
  for (const auto& [stored, flags] : cases) {
    client.Answer(kGetAppByOpenAppId, Variant(VariantMap{{"power_flag", stored}}));
    EXPECT_EQ(GetAppPowerFlagByAppId("1"), flags) << stored.ToString();
  }
}

TEST_F(SidebarAppInfo, EveryRequestedRightMustBeHeld) {
  EXPECT_TRUE(CheckAppPowerFlagByAppId("unknown", WebPowerFlagType{kAllBits}));
  // 4294967302 is 2 to the power 32 plus 6, so bits 1, 2 and 32 are held. Asking for 3 fails
  // because bit 0 is missing, and asking for nothing fails too. Bit 32 would be lost if the flags
  // passed through a 32-bit value.
  client.Answer(kGetAppByOpenAppId, Map(R"({"power_flag": "4294967302"})"));
  const std::pair<uint64_t, bool> cases[] = {{0, false}, {1, false},         {2, true},          {3, false},
                                             {6, true},  {1ull << 32, true}, {1ull << 33, false}};
  for (const auto& [flags, held] : cases)
    EXPECT_EQ(CheckAppPowerFlagByAppId("1", WebPowerFlagType{flags}), held) << flags;
}

TEST_F(SidebarAppInfo, SupportedPositionsFallBackToTheAppsOwn) {
  // The starting 99 shows that a failed lookup leaves the output alone.
  unsigned int supported = 99;
  EXPECT_FALSE(GetOpenedAppSupportPositionByOpenAppId("unknown", supported));
  EXPECT_EQ(supported, 99u);

  // A missing support_position falls back to the current position, and without that to 1. The
  // check for a single position has no such fallback, so an app at 2 with no list does not count
  // as supporting the sidebar. In 66, bits 64 and 2 are set.
  const struct {
    const char* record;
    unsigned int supported;
    bool lists_sidebar;
  } cases[] = {
      {R"({"support_position": 66, "position": 4})", 66, true}, {R"({"position": 2})", 2, false}, {"{}", 1, false}};
  for (const auto& c : cases) {
    // Both functions read the state by extension id, even the one whose name speaks of an open app
    // id.
    client.Answer(kGetAppStateByExtensionId, Map(c.record));
    EXPECT_TRUE(GetOpenedAppSupportPositionByOpenAppId("notes", supported));
    EXPECT_EQ(supported, c.supported);
    EXPECT_EQ(IsSupportPositionByExtensionId("notes", kPositionSidebar), c.lists_sidebar);
  }
}

TEST_F(SidebarAppInfo, DebuggingIsReadFromTheModelThatOwnsTheApp) {
  client.Answer(kGetAppByExtensionId, Map(R"({"open_debug": true})"));
  EXPECT_TRUE(IsWebAppDebugEnabled("notes", "1"));
  // The open app id decides the owner: outside_1 goes to the outside model, which is also asked
  // through a different request, so the sidebar answer does not count.
  EXPECT_FALSE(IsWebAppDebugEnabled("notes", "outside_1"));
  client.Answer(models::kOutsideSidebarApps, kGetAppStateByExtensionId, Map(R"({"open_debug": true})"));
  EXPECT_TRUE(IsWebAppDebugEnabled("notes", "outside_1"));
}

TEST_F(SidebarAppInfo, ShareInfoLeavesOutTheUrlAndKeepsTheCallersFields) {
  client.Answer(kGetAppByOpenAppId, Map(R"({"name": "Notes", "icon": "i", "night_icon": "n", "corp_id": "c",
      "open_app_id": "other", "extension_id": "notes", "app_type": 3, "support_position": 66, "position": 2,
      "width": 10, "height": 20, "url": "https://notes.example"})"));
  Variant share = Map(R"({"from": "menu", "desc": "old"})");
  EXPECT_TRUE(GetShareInfoByOpenAppId("1", share));
  // The id in the result is the one asked for, not the one in the record. The record has no
  // description, so the old one is overwritten with null, while the caller's from field stays. The
  // record's position becomes default_position.
  EXPECT_EQ(share, Map(R"({"from": "menu", "name": "Notes", "desc": null, "icon": "i", "night_icon": "n",
      "corp_id": "c", "open_app_id": "1", "extension_id": "notes", "app_type": 3, "support_position": 66,
      "default_position": 2, "width": 10, "height": 20})"));
}

TEST_F(SidebarAppInfo, ToolbarAppsAreAppended) {
  Variant apps = Map(R"(["earlier"])");
  EXPECT_FALSE(GetToolbarThirdpartySidebarApps(apps));
  // An answer that is not an array still counts as success but adds nothing, so the earlier entry
  // remains alone.
  client.Answer(kGetToolbarThirdpartySidebarApps, Map(R"({"not": "an array"})"));
  EXPECT_TRUE(GetToolbarThirdpartySidebarApps(apps));

  client.Answer(kGetToolbarThirdpartySidebarApps, Map(R"([{"extension_id": "notes", "name": "Notes", "url": "u",
      "night_icon": "n", "position": 2, "width": 10, "enable_collect": true, "last_open_time": 5000000000}])"));
  EXPECT_TRUE(GetToolbarThirdpartySidebarApps(apps));
  // The extension id and name become id and title, and fields the record lacks get an empty or
  // zero value of their type. The last open time needs more than 32 bits and must come through
  // whole.
  EXPECT_EQ(apps, Map(R"(["earlier", {"id": "notes", "title": "Notes", "url": "u", "icon": "", "night_icon": "",
      "red_dot_path": "", "open_app_id": "", "width": 10, "height": 0, "position": 0, "enable_report": false,
      "enable_customer_data": false, "corp_id": "", "app_type": 0, "enable_collect": true, "show_reason": 0,
      "bind_type": 0, "last_open_time": 5000000000}])"));
}

TEST_F(SidebarAppInfo, ServerRecordsAreConvertedByTheModel) {
  client.Answer(kConvertServerRecord, Map(R"({"name": "Notes"})"));
  Variant record = VariantMap{};
  EXPECT_TRUE(ConvertOpenAppInfoFromOriginalNetworkData(Map(R"({"title": "Notes"})"), record));
  EXPECT_EQ(record["name"], "Notes");
  // The server data must reach the model unchanged; the names are translated there, and the
  // caller's record receives the answer.
  EXPECT_THAT(client.Calls(kConvertServerRecord), ElementsAre(Map(R"({"title": "Notes"})")));
}

}  // namespace
}  // namespace velmo_common::utils::sidebar
