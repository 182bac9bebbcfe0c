/*
 * Checks how window types select a model, how layout answers become typed values, and how the
 * stream counters add up, compare and convert. The window queries go through a scripted client
 * that can answer for one model alone. Layout parsing and the stream counters work on plain maps
 * and need no client.
 */
#include "module_api/utils/in_meeting/layout/window_type.h"

#include <gtest/gtest.h>

#include "framework/models/ids.h"
#include "framework/models/main_window.h"
#include "module_api/utils/in_meeting/layout/in_meeting_window.h"
#include "module_api/utils/in_meeting/stream_count_info.h"
#include "testing/client.h"

namespace velmo_common::utils::inmeeting {
namespace {

using namespace velmo::InMeetingWindow;
using platform_test::Map;

TEST(InMeetingWindow, UnknownWindowUsesTheMainWindowsModel) {
  platform_test::Client client;
  EXPECT_EQ(ModelTypeForWindowType(kWindowTypeMain), models::kMainWindow);
  EXPECT_EQ(ModelTypeForWindowType(kWindowTypeSecondary), models::kSecondaryWindow);
  // The known window types must not log anything. This has to be checked before the unknown type
  // below adds its one entry.
  EXPECT_TRUE(client.log.empty());
  // 5 matches neither known window, so the main window's model is used and the fallback is logged.
  EXPECT_EQ(ModelTypeForWindowType(static_cast<WindowType>(5)), models::kMainWindow);
  EXPECT_EQ(client.log.size(), 1u);
}

TEST(InMeetingWindow, ParsesLayoutInfo) {
  // The numbers turn into enumerators, 1 into the presenter layout and 3 into the share mode,
  // while "small_view_types" is kept as the unsigned number 12.
  const auto layout = ParseLayoutInfo(Map(R"({"layout_type": 1, "layout_mode": 3, "small_view_types": 12})"));
  EXPECT_EQ(layout.type, kLayoutTypePresenter);
  EXPECT_EQ(layout.mode, kModeShare);
  EXPECT_EQ(layout.sub_type, 12u);
}

TEST(InMeetingWindow, EachWindowHasItsOwnLayout) {
  platform_test::Client client;
  // Without an answer the two queries differ: the layout info reports an unset type, but the
  // layout type falls back to the list.
  EXPECT_EQ(GetLayoutInfo(kWindowTypeSecondary).type, kLayoutTypeUnset);
  EXPECT_EQ(GetLayoutType(kWindowTypeSecondary), kLayoutTypeList);
  // Naming the model limits the answer to the secondary window, so the main window still reports
  // an unset layout at the end.
  client.Answer(models::kSecondaryWindow, models::main_window::kGetLayoutInfo, Map(R"({"layout_type": 2})"));
  client.Answer(models::kSecondaryWindow, models::main_window::kGetLayoutType, kLayoutTypeGrid);
  EXPECT_EQ(GetLayoutInfo(kWindowTypeSecondary).type, kLayoutTypeGrid);
  EXPECT_EQ(GetLayoutType(kWindowTypeSecondary), kLayoutTypeGrid);
  EXPECT_EQ(GetLayoutInfo(kWindowTypeMain).type, kLayoutTypeUnset);
}

TEST(StreamCountInfo, SumsComparesAndRoundTripsThroughVariant) {
  const auto counts = Map(R"({"up_video_stream_count": 1, "down_video_stream_count": 2,
                              "up_screen_stream_count": 3, "down_screen_stream_count": 4})");
  // The four counts differ, so a wrong field shows in the sums: 1 + 2 = 3 for video and 1 + 2 + 3
  // + 4 = 10 altogether.
  StreamCountInfo info(counts);
  EXPECT_EQ(info.GetVideoStreamCount(), 3);
  EXPECT_EQ(info.GetAllStreamCount(), 10);
  EXPECT_EQ(info.Dump(),
            "up_video_stream_count = 1, down_video_stream_count = 2, up_screen_stream_count = 3, "
            "down_screen_stream_count = 4");
  Variant written;
  info.ToVariant(written);
  EXPECT_EQ(written, counts);

  StreamCountInfo other = info;
  // One differing field is enough to make two objects unequal.
  other.down_screen_stream_count = 5;
  EXPECT_NE(info, other);
  other.Reset();
  EXPECT_TRUE(other.IsEmpty());
  EXPECT_FALSE(info.IsEmpty());
}

}  // namespace
}  // namespace velmo_common::utils::inmeeting
