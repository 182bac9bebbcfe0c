/*
 * Exercises the switch between tile grids, the presenter gallery position and the parameters of
 * the seats page against a scripted client. A test creates its client first, gives it answers for
 * model operations, calls the function under test, and then compares the recorded calls or the
 * changed argument. A later answer to the same operation takes the place of the earlier one, so
 * the order of answers and calls within a test matters.
 */
#include "module_api/utils/in_meeting/layout/tile_layout.h"

#include <gtest/gtest.h>

#include "framework/models/in_meeting.h"
#include "framework/models/layout_information.h"
#include "framework/models/meeting_settings.h"
#include "framework/models/self_info.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/system/version.h"
#include "testing/client.h"
#include "velmosdk/environment.h"
#include "velmosdk/meeting_service.h"

namespace velmo_common::utils::inmeeting {
namespace {

namespace layouts = models::layout_information;
namespace settings = models::meeting_settings;
using platform_test::Map;
using velmo::PresenterLayout::GalleryPositionType;
using Variants = std::vector<Variant>;

// The argument picks the target grid: 0 asks for 9 tiles and 1 for 25. From 16 tiles, 0 therefore
// stores 9, while 7 names no grid and stores nothing.
TEST(TileLayout, GridChangesOnlyIfItHasTheOtherSize) {
  const struct {
    int current, large;
    Variants set;
  } cases[] = {{9, 1, {25}}, {9, 0, {}}, {25, 1, {}}, {25, 0, {9}}, {16, 0, {9}}, {16, 7, {}}};
  for (const auto& c : cases) {
    platform_test::Client client;
    client.Answer(settings::kGetGridMaxCount, c.current);
    // The result is true even when nothing is stored, as for 9 tiles and 0, so it does not tell
    // whether the grid changed.
    EXPECT_TRUE(SwitchTileLayout(c.large));
    EXPECT_EQ(client.Calls(settings::kSetGridMaxCount), c.set) << c.current << " " << c.large;
  }
}

// The stored id has to parse completely as the number of the other grid. "0.0" still counts as 0,
// whereas "abc" and "123456789012", which is too large for a 32-bit integer, leave the default as
// it is.
TEST(TileLayout, OnlyADefaultOfTheOtherGridFollows) {
  const std::pair<const char*, bool> cases[] = {{"0", true},    {"0.0", true}, {"1", false},           {"2", false},
                                                {"abc", false}, {"", false},   {"123456789012", false}};
  for (const auto& [stored, follows] : cases) {
    platform_test::Client client;
    framework::Resource::InitInstance();
    client.texts[0xDD9358E9_id] = "25 tiles";
    client.Answer(settings::kGetGridMaxCount, 9);
    client.Answer(layouts::kGetDefaultLayout, VariantMap{{"layout_id", stored}});
    // The extra default stays at "0" in every case, so it follows each time and shows that the two
    // defaults are judged separately.
    client.Answer(layouts::kGetExtraDefaultLayout, VariantMap{{"layout_id", "0"}});
    SwitchTileLayout(1);
    const Variant record = Map(R"({"layout_id": "1", "content": "25 tiles"})");
    // Parentheses select the count constructor: `follows` becomes zero or one copies of the
    // record. The braces on the next line build a list of one element instead.
    EXPECT_EQ(client.Calls(layouts::kSetDefaultLayout), Variants(follows, record)) << stored;
    EXPECT_EQ(client.Calls(layouts::kSetExtraDefaultLayout), Variants{record});
  }
}

TEST(TileLayout, ShrinkingTheGridStoresTheSmallDefault) {
  platform_test::Client client;
  framework::Resource::InitInstance();
  client.texts[0x85E7C442_id] = "9 tiles";
  client.Answer(settings::kGetGridMaxCount, 25);
  client.Answer(layouts::kGetDefaultLayout, VariantMap{{"layout_id", "1"}});
  client.Answer(layouts::kGetExtraDefaultLayout, VariantMap{{"layout_id", "0"}});
  SwitchTileLayout(0);
  EXPECT_EQ(client.Calls(layouts::kSetDefaultLayout), Variants{Map(R"({"layout_id": "0", "content": "9 tiles"})")});
  // The extra default already names the small grid, so there is nothing to store for it.
  EXPECT_EQ(client.Calls(layouts::kSetExtraDefaultLayout), Variants{});
}

TEST(TileLayout, PositionsOfOneGroupAreNoChange) {
  platform_test::Client client;
  // No current position has been answered yet, and an unknown position must not be reported as a
  // change.
  EXPECT_FALSE(IsPresenterModeChanged(GalleryPositionType{2}));
  const struct {
    int current, next;
    // 0 and 1 form one group, 2 and 3 another. 5 belongs to neither, so it counts as a change even
    // when the current position is also 5.
    bool changed;
  } cases[] = {{0, 1, false}, {3, 2, false}, {1, 2, true}, {2, 5, true}, {5, 5, true}};
  for (const auto& c : cases) {
    client.Answer(settings::kGetGalleryPositionType, c.current);
    EXPECT_EQ(IsPresenterModeChanged(GalleryPositionType{c.next}), c.changed) << c.current << " " << c.next;
  }
}

TEST(TileLayout, PositionIsUpdatedOnlyWhenKnown) {
  using namespace velmo::InMeetingWindow;
  platform_test::Client client;
  // Starting from 3 makes an untouched value distinguishable from the 0 and -1 expected further
  // down.
  GalleryPositionType position{3};
  UpdateCurrentPresenterPositionType(kLayoutTypePresenter, position);
  EXPECT_EQ(position, 3);
  client.Answer(settings::kGetGalleryPositionType, 0);
  UpdateCurrentPresenterPositionType(kLayoutTypePresenter, position);
  EXPECT_EQ(position, 0);
  // Outside the presenter layout the position is reset to -1, although the client would still
  // answer 0.
  UpdateCurrentPresenterPositionType(kLayoutTypeGrid, position);
  EXPECT_EQ(position, -1);
}

TEST(TileLayout, SeatsPageIdentifiesTheUserAndTheMeeting) {
  platform_test::Client client;
  client.LogIn();
  client.Answer(models::in_meeting::kGetMeetingIdentity, Map(R"({"meeting_id": 42})"));
  // 2^63 is one more than a signed 64-bit integer can hold, so the address is right only if the id
  // stays unsigned all the way to the text.
  client.Answer(models::self_info::kGetTinyId, uint64_t{1} << 63);
  client.Answer(&velmosdk::utils::context::GetCurrentInstanceId, 2);
  velmosdk::MeetingSelfInfo self;
  self.meeting_mode = true;
  client.Answer(&velmosdk::IMeetingService::GetSelfInfo, self);

  // The existing key must survive, because the function adds to the caller's map and does not
  // replace it.
  Variant params = Map(R"({"kept": 1})");
  GetCustomLayoutTogetherSwtichSeatsWebViewParam(params, "https://example.com/seats", "menu", "7");
  Variant expected = Map(R"({"kept": 1, "fix_size": true, "wnd_size_width": 734, "wnd_size_height": 502,
                             "show_max_btn": false, "show_min_btn": false, "windowless": false})");
  expected["url"] =
      "https://example.com/seats?layoutId=7&AppId=app&AppUid=uid&MeetingId=42&TinyId=9223372036854775808&AppVersion=" +
      meeting_info::GetProductVersion() + "&AppStoreFlag=0&from=menu&InstanceID=2&meetingMode=1";
  EXPECT_EQ(params, expected);
}

}  // namespace
}  // namespace velmo_common::utils::inmeeting
