/*
 * Checks the readers of the in-meeting video user lists, the first page size, the web sharer's
 * details, and the stream usage queries. The list readers hand out pointers to arrays that the
 * model owns, so they are compared by address, while the other helpers are compared by value.
 * Answers set on a client stay until they are replaced, which some tests rely on and others avoid
 * with a fresh client.
 */
#include "module_api/utils/in_meeting/video_users.h"

#include <gtest/gtest.h>

#include "framework/models/in_meeting.h"
#include "framework/models/in_meeting_video.h"
#include "framework/models/members.h"
#include "framework/models/sharing.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/in_meeting/stream_usage.h"
#include "testing/client.h"

namespace velmo_common::utils::inmeeting {
namespace {

namespace video = models::in_meeting_video;
using platform_test::Map;

// Stores just the address, so the value must outlive every read of the answer. The cast to a void
// pointer keeps the Variant from taking a copy of the value.
Variant PointerTo(const Variant& value) { return Variant(static_cast<const void*>(&value)); }

TEST(VideoUsers, ListsAreTheModelsOwnArrays) {
  const Variant list = Map("[{}, {}]");
  const std::pair<video::Call, const Variant* (*)()> cases[] = {
      {video::kGetUsers, GetUserListPtrInMeeting},
      {video::kGetVisibleUsers, GetVisibleUserListPtrInMeeting},
      {video::kGetFirstPageUsers, GetFirstPageUserListPtrInMeeting},
      {video::kGetUsersToHide, GetNeedHideUserListPtrInMeeting},
      {video::kGetRawUsers, GetRawUserListPtrInMeeting},
  };
  for (const auto& [function, read] : cases) {
    // A new client per case leaves the other four lists unanswered. That shows that each reader
    // asks its own function and that both counts are 0 when their list is missing.
    platform_test::Client client;
    EXPECT_EQ(read(), nullptr);
    client.Answer(function, VariantMap{{"user_info_list", PointerTo(list)}});
    EXPECT_EQ(read(), &list);
    EXPECT_EQ(GetUserListCountInMeeting(), function == video::kGetUsers ? 2u : 0u);
    EXPECT_EQ(GetNeedHideUserCountInMeeting(), function == video::kGetUsersToHide ? 2u : 0u);
  }

  platform_test::Client client;
  Variant parameter = 5;
  client.Answer(video::kGetHighestPriorityUser, VariantMap{{"user_index", PointerTo(list[0])}});
  EXPECT_EQ(GetHighestPriorityUserPtrInMeeting(&parameter), &list[0]);
  // The caller's parameter must reach the model unchanged.
  EXPECT_EQ(client.Calls(video::kGetHighestPriorityUser).at(0), 5);
}

TEST(VideoUsers, FirstPageCountsMostlyVisibleTiles) {
  platform_test::Client client;
  const auto size = [](Variant rows, Variant columns) {
    return GetFirstPageSize(VariantMap{{"rows", rows}, {"columns", columns}});
  };
  EXPECT_EQ(size(3, 3), 9u);
  // Rows and columns are rounded separately before they are multiplied: 2.9 by 3.9 counts as 3 by
  // 4, but 2.7 by 3.7 counts as 2 by 3. The default threshold for a partly visible tile therefore
  // lies between 0.7 and 0.9.
  EXPECT_EQ(size(2.9, 3.9), 12u);
  EXPECT_EQ(size(2.7, 3.7), 6u);
  EXPECT_EQ(size(-4, 3), 0u);
  EXPECT_EQ(GetFirstPageSize({}), 0u);
  // The switch lowers the threshold to 0.5, and 2.5 by 2.5 then counts as 3 by 3.
  client.SetSwitch("inmeeting", "layout_page_size_round_number", 0.5);
  EXPECT_EQ(size(2.5, 2.5), 9u);
}

TEST(VideoUsers, WebSharerIsAddedToTheCallersMap) {
  platform_test::Client client;
  Variant sharer = Map(R"({"user_id": "u", "app_id": "a", "app_uid": "b", "unique_id": "q", "instance_id": 2})");
  // The expected map is copied before the sharing flag is added, so the final comparison also
  // proves that the flag is not passed on to the caller.
  Variant expected = sharer, user = Map(R"({"kept": 1})"), not_a_map;
  client.Answer(models::members::kGetSharer, sharer);
  GetWebSharingUserInfo(user);
  EXPECT_EQ(user.Size(), 1u);

  sharer["up_web_share_on"] = true;
  client.Answer(models::members::kGetSharer, sharer);
  GetWebSharingUserInfo(user);
  // A value that is not a map is left alone instead of being turned into one.
  GetWebSharingUserInfo(not_a_map);
  expected["kept"] = 1;
  EXPECT_EQ(user, expected);
  EXPECT_TRUE(not_a_map.IsNull());
}

TEST(StreamUsage, SharingMeansAScreenStreamOrAWebPage) {
  platform_test::Client client;
  // The video count comes last on purpose: it yields false, so the web sharing answer after the
  // loop is the sole cause of the true result.
  for (std::string key : {"up_screen_stream_count", "down_screen_stream_count", "up_video_stream_count"}) {
    client.Answer(video::kGetStreamCounts, VariantMap{{key, 1}});
    EXPECT_EQ(IsUserSharing(), key != "up_video_stream_count") << key;
  }
  client.Answer(models::sharing::kIsWebSharingBySelf, true);
  EXPECT_TRUE(IsUserSharing());
}

TEST(StreamUsage, HighUsageLimitsStreams) {
  platform_test::Client client;
  for (int state : {0, 1, 2}) {
    client.Answer(models::in_meeting::kGetUsageState, state);
    EXPECT_EQ(IsInStreamLimitState(), state == 1);
  }
  framework::Resource::InitInstance();
  client.texts[0xD13B7FB1_id] = "Limited";
  EXPECT_EQ(GetStreamLimitTips(), "Limited");
  // A text from the server takes precedence over the localized one.
  client.SetSwitch("inmeeting", "video_stream_limit_tips", "From the server");
  EXPECT_EQ(GetStreamLimitTips(), "From the server");
}

}  // namespace
}  // namespace velmo_common::utils::inmeeting
