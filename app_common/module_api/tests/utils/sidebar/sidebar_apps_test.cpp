#include "module_api/utils/sidebar/sidebar_apps.h"

#include <gmock/gmock.h>

#include "framework/models/sidebar_apps.h"
#include "framework/models/sidebar_tabs.h"
#include "testing/client.h"

namespace velmo_common::utils::sidebar {
namespace {

using namespace models::sidebar_apps;
using namespace velmo::SidebarApp;
using platform_test::Map;
using testing::Each;
using testing::ElementsAre;

struct OpenSidebarApps : testing::Test {
  OpenSidebarApps() {
    client.Answer(kGetOpenedApps, Map(R"([
        {"extension_id": "notes", "open_app_id": "1", "position": 2, "contribute_id": "tabs"},
        {"extension_id": "chat", "open_app_id": "2", "position": 2},
        {"extension_id": "board", "open_app_id": "3", "position": 16, "force_audio_mode": true},
        {"extension_id": "notes", "open_app_id": "1", "position": 64}])"));
    client.Answer(kGetNativeApps, Map(R"([{"extension_id": "chat", "open_app_id": "2"}])"));
    client.Answer(models::kOutsideSidebarApps, kGetOpenedApps, Map(R"([{"extension_id": "mail", "position": 1}])"));
  }

  platform_test::Client client;
};

TEST_F(OpenSidebarApps, AreFoundByTheirFirstEntry) {
  EXPECT_EQ(GetOpenedSidebarAppPosition("notes"), kPositionSidebar);
  EXPECT_EQ(GetOpenedSidebarAppPositionByAppId("3"), kPositionMeetingMainView);
  EXPECT_EQ(GetOpenedSidebarAppContributeIdByAppId("1"), "tabs");
  EXPECT_TRUE(IsAppOpened("notes", kPositionNone, false));
  EXPECT_TRUE(IsAppOpened("notes", kPositionSidebar, false));
  EXPECT_FALSE(IsAppOpened("notes", kPositionTabPopout, false));
  EXPECT_THAT(client.InitialResults(kGetOpenedApps), Each(Variant(VariantArray())));

  EXPECT_FALSE(IsAppOpened("Notes", kPositionNone, false));
  EXPECT_EQ(GetOpenedSidebarAppPosition("mail"), kPositionNone);
  EXPECT_EQ(GetOpenedSidebarAppStringInfoByAppId("9", "extension_id"), "");
  EXPECT_THAT(client.TakeLog(), ElementsAre("[sidebar module] app not opened! extension id = mail",
                                            "[sidebar module] app not opened! open app id = 9, key = extension_id"));
}

TEST_F(OpenSidebarApps, AreFoundByPosition) {
  EXPECT_EQ(GetFirstOpenedAppExtensionIdInPosition(kPositionSidebar), "notes");
  EXPECT_EQ(GetOpenedAppCountInPosition(kPositionSidebar, false), 2u);
  EXPECT_TRUE(IsExistAppInMeetingMainView());
  EXPECT_FALSE(IsExistAppInPresenterBigView());
  EXPECT_TRUE(IsOpenAppInMeetingMainViewForceAudioMode());

  client.Answer(kGetOpenedApps, Map(R"([{"extension_id": "board", "position": 32, "force_audio_mode": true}])"));
  EXPECT_EQ(GetOpenedAppExtensionIdInPresenterBigView(), "board");
  EXPECT_FALSE(IsOpenAppInMeetingMainViewForceAudioMode());
}

TEST_F(OpenSidebarApps, OutsideAMeetingHaveTheirOwnList) {
  EXPECT_TRUE(IsOutsideMeetingOpenApp("app_outside_1"));
  EXPECT_FALSE(IsOutsideMeetingOpenApp("1"));
  EXPECT_TRUE(IsAppOpened("mail", kPositionPopout, true));
  EXPECT_EQ(GetOpenedAppCountInPosition(kPositionSidebar, true), 0u);
  EXPECT_TRUE(IsNativeAppByOpenAppId("2", false));
  EXPECT_FALSE(IsNativeAppByOpenAppId("2", true));
}

TEST_F(OpenSidebarApps, AreDescribedByTheirEntryUnlessNative) {
  client.Answer(kGetNativeApp, Map(R"({"name": "Chat"})"));
  Variant info = "unchanged";
  EXPECT_TRUE(GetOpenAppInfoByExtensionId("mail", info));
  EXPECT_EQ(info, "unchanged");
  GetOpenAppInfoByExtensionId("notes", info);
  EXPECT_EQ(info["contribute_id"], "tabs");
  GetOpenAppInfoByExtensionId("chat", info);
  EXPECT_EQ(info, Map(R"({"name": "Chat"})"));
  EXPECT_THAT(client.Calls(kGetNativeApp), ElementsAre("chat"));
}

TEST_F(OpenSidebarApps, HaveOneSelectedTabPerWindow) {
  using namespace models::sidebar_tabs;
  for (bool call_succeeds : {true, false}) {
    SCOPED_TRACE(call_succeeds);
    const auto answer = [=](Variant value) {
      return [=](const Variant*, Variant* result) {
        *result = value;
        return call_succeeds;
      };
    };
    client.Answer(kGetSelectedExtensionId, answer("notes"));
    client.Answer(models::kIndependentSidebarTabs, kGetSelectedExtensionId, answer("board"));
    client.Answer(kGetMaxVisibleTabs, answer(4u));
    EXPECT_EQ(GetSidebarTabSelectedExtensionId(), "notes");
    EXPECT_EQ(GetSidebarIndependentTabSelectedExtensionId(), "board");
    EXPECT_EQ(GetSidebarTabVisibleCountMax(), 4u);
  }
}

TEST_F(OpenSidebarApps, AreUnknownWithoutTheModel) {
  client.SetModel(models::kSidebarApps, nullptr);
  Variant list = VariantArray();
  EXPECT_FALSE(GetOpenedSidebarAppListInfo(list, false));
  EXPECT_FALSE(IsAppOpened("notes", kPositionNone, false));
  EXPECT_FALSE(IsNativeAppByExtensionId("chat"));
}

}  // namespace
}  // namespace velmo_common::utils::sidebar
