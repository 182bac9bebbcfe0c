#include "module_api/utils/in_meeting/layout/layout_conversion.h"

#include <gtest/gtest.h>

#include "framework/models/in_meeting_video.h"
#include "framework/models/layout_information.h"
#include "framework/models/meeting_settings.h"
#include "framework/models/presenter_full_screen.h"
#include "framework/models/presenter_record_main.h"
#include "module_api/utils/in_meeting/layout/layout_settings.h"
#include "testing/client.h"

namespace velmo_common::utils::layout {
namespace {

using namespace velmo::InMeetingWindow;
using platform_test::Map;

std::tuple<int, int, int> Fields(const LayoutInfo& layout) { return {layout.type, layout.mode, layout.sub_type}; }

TEST(LayoutConversion, EverySwitchTypeRoundTrips) {
  platform_test::Client client;
  // Layouts without a presenter keep the caller's mode (1) and sub type (99).
  const std::tuple<int, int, int> expected[] = {{0, 1, 99}, {2, 1, 99}, {1, 2, 0},  {1, 2, 1}, {1, 2, 4},
                                                {1, 2, 5},  {1, 2, 12}, {1, 2, 15}, {6, 2, 8}, {3, 1, 99}};
  for (int type = 0; type <= 9; ++type) {
    LayoutInfo layout{kLayoutTypeUnset, kModeSelf, 99};
    GetLayoutInfoBySwitchType(layout, type);
    EXPECT_EQ(Fields(layout), expected[type]);
    EXPECT_EQ(GetLayoutSwitchType(layout), type);
  }
}

TEST(LayoutConversion, UnknownSwitchTypeStillUpdatesAPresentersMode) {
  platform_test::Client client;
  client.Answer(models::in_meeting_video::kGetStreamCounts, Map(R"({"down_screen_stream_count": 1})"));
  LayoutInfo layout{kLayoutTypePresenter, kModeSelf, 5};
  GetLayoutInfoBySwitchType(layout, 10);
  EXPECT_EQ(Fields(layout), std::make_tuple(1, 3, 5));
}

TEST(LayoutConversion, RecordsConvertToSwitchTypes) {
  EXPECT_EQ(GetLayoutSwitchType(nullptr), 0);
  const std::pair<const char*, int> cases[] = {{R"({"layout_type": 1, "small_view_types": 12})", 6},
                                               {R"({"layout_type": 1, "small_view_types": 8})", 0},
                                               {R"({"layout_type": 6})", 8},
                                               {R"({"layout_type": 4})", 0},
                                               {"[2]", 0}};
  for (const auto& [json, type] : cases) {
    const Variant record = Map(json);
    EXPECT_EQ(GetLayoutSwitchType(&record), type) << json;
  }
}

TEST(LayoutConversion, DefaultTypesHaveTwoVariants) {
  platform_test::Client client;
  std::vector<int> plain, variant, switch_types;
  for (int type = 0; type <= 9; ++type) {
    plain.push_back(SwitchTypeToSingleDefaultLayoutType(type, false));
    variant.push_back(SwitchTypeToSingleDefaultLayoutType(type, true));
  }
  for (int type = 2; type <= 18; ++type) switch_types.push_back(SingleDefaultLayoutTypeToSwitchType(type, type == 2));
  EXPECT_EQ(plain, (std::vector{3, 3, 4, 5, 8, 10, 12, 14, 16, 3}));
  EXPECT_EQ(variant, (std::vector{6, 3, 6, 7, 9, 11, 13, 15, 17, 6}));
  EXPECT_EQ(switch_types, (std::vector{2, 1, 2, 3, 2, 3, 4, 4, 5, 5, 6, 6, 7, 7, 8, 8, 1}));
}

TEST(LayoutConversion, SmallConversionsRejectValuesOutsideTheirRange) {
  platform_test::Client client;
  EXPECT_EQ((std::vector{ConvertFloatSubType(0), ConvertFloatSubType(1), ConvertFloatSubType(6), ConvertGridSubType(25),
                         ConvertGridSubType(16), ConvertPresenterSubType(0), ConvertPresenterSubType(4)}),
            (std::vector{-1, 6, 11, 1, -1, 2, -1}));
  for (int id : {1, 2, 6, 7}) {
    EXPECT_EQ(IsPresenterLayoutByLayoutId(velmo::SwitchDefaultLayout::LayoutId{id}), id == 2 || id == 6);
  }
  EXPECT_TRUE(IsSidebarAppUserIdOnPresenter("x-sidebar-app-1"));
  EXPECT_FALSE(IsSidebarAppUserIdOnPresenter("sidebar-app"));
  EXPECT_EQ(ipadlayout::GetLayoutModeString(4), "together mode");
  EXPECT_EQ(ipadlayout::GetLayoutModeString(5) + ipadlayout::GetLayoutModeString(-1), "");
}

TEST(LayoutSettings, StyleFollowsTheGalleryPosition) {
  platform_test::Client client;
  EXPECT_EQ(GetPresenterLayoutCurrentStyle(), 0);
  for (const auto& [position, style] : {std::pair{-1, 0}, {0, 2}, {1, 1}, {2, 3}, {3, 4}, {4, 0}}) {
    client.Answer(models::meeting_settings::kGetGalleryPositionType, position);
    EXPECT_EQ(GetPresenterLayoutCurrentStyle(), style) << position;
  }
}

TEST(LayoutSettings, SideGalleriesHaveRecordsOfTheirOwn) {
  platform_test::Client client;
  const struct {
    int window, position, list, model;
  } cases[] = {{0, 0, 1, 627}, {1, 1, 0, 628}, {2, 0, 0, 627}, {1, 2, 1, 704}, {0, 3, 0, 705}, {1, 3, 2, 627}};
  for (const auto& c : cases) {
    EXPECT_EQ(ModelTypeForPresenterLayoutRecordWithType(WindowType{c.window},
                                                        velmo::PresenterLayout::GalleryPositionType{c.position},
                                                        velmo::PresenterVideoList::Type{c.list}),
              c.model);
  }

  namespace record = models::presenter_record_main;
  client.Answer(models::kPresenterRecordSecondary, record::kGetHorizontalListWidth, 240);
  client.Answer(models::kPresenterRecordSecondary, record::kGetBigViewCache, "view");
  Variant view;
  EXPECT_EQ(GetPresenterHorizontalListWidth(kWindowTypeSecondary), 240u);
  EXPECT_FALSE(GetBigViewCacheOnPresenter(kWindowTypeMain, &view));
  EXPECT_TRUE(GetBigViewCacheOnPresenter(kWindowTypeSecondary, &view));
  EXPECT_EQ(view, "view");
}

TEST(LayoutSettings, FullScreenSettersSendZeroAndFalseToo) {
  platform_test::Client client;
  SetPresenterLayoutIdWhenFullscreen(0);
  EXPECT_TRUE(SetPresenterIsOnlyShowSpeakingChecked(false));
  EXPECT_EQ(client.Calls(models::presenter_full_screen::kSetLayoutId).at(0), 0);
  EXPECT_EQ(client.Calls(models::presenter_full_screen::kSetOnlySpeakingShown).at(0), false);
}

TEST(LayoutSettings, FirstStoredLayoutWithTheIdDecides) {
  platform_test::Client client;
  EXPECT_FALSE(IsCustomLayoutOnlyMRAWorking("a"));
  client.Answer(models::layout_information::kGetStoredLayouts, Map(R"({"stored_list": [{"layout_id": "b"},
      {"layout_id": "a", "apply_client": 1}, {"layout_id": "b", "apply_client": 1}]})"));
  EXPECT_TRUE(IsCustomLayoutOnlyMRAWorking("a"));
  EXPECT_FALSE(IsCustomLayoutOnlyMRAWorking("b"));
  EXPECT_FALSE(IsCustomLayoutOnlyMRAWorking("c"));
}

}  // namespace
}  // namespace velmo_common::utils::layout
