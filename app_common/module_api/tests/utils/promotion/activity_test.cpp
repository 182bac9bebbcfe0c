/*
 * Feeds the activity helpers with canned model answers and switches from a platform_test::Client,
 * then checks their return values and the calls, logs and events the client recorded. The meeting
 * test walks one client through successive answers, so the order of its blocks matters. The other
 * tests cover the jump rule, the building of web addresses, and the defaults and overrides of
 * switches.
 */
#include "module_api/utils/promotion/activity.h"

#include <gmock/gmock.h>

#include "framework/models/account.h"
#include "framework/models/in_meeting.h"
#include "module_api/utils/web/web_urls.h"
#include "testing/client.h"

namespace velmo_common::utils::activity {
namespace {

using models::in_meeting::kGetCurrentMeeting;
using platform_test::Map;
using namespace testing;

TEST(Activity, DescribesTheCurrentMeeting) {
  platform_test::Client client;
  // No answer is set yet for the current meeting, so the lookup fails with one level 1 log entry.
  // An empty meeting_item, as answered next, is a valid reply without an activity: nothing is
  // logged and `id` keeps its old text.
  client.Answer(models::in_meeting::kIsInMeeting, true);
  std::string id = "kept";
  EXPECT_FALSE(GetActivityId(id));
  EXPECT_EQ(client.TakeLog(1).size(), 1u);

  client.Answer(kGetCurrentMeeting, Map(R"({"meeting_item": {}})"));
  EXPECT_FALSE(GetActivityId(id) || IsCurrentMeetingActivity());
  EXPECT_EQ(id, "kept");
  EXPECT_THAT(client.TakeLog(1), IsEmpty());

  // Type 1 is a stage. It counts as an activity even without an activity_id, but GetActivityId
  // then reports failure.
  client.Answer(kGetCurrentMeeting, Map(R"({"meeting_item": {"activity_info": {"activity_type": 1}}})"));
  EXPECT_TRUE(IsCurrentMeetingActivity() && IsMeetingActivityStage());
  EXPECT_FALSE(GetActivityId(id) || IsMeetingActivitySession());

  client.Answer(kGetCurrentMeeting,
                Map(R"({"meeting_item": {"activity_info": {"activity_type": 2, "activity_id": "a1"}}})"));
  EXPECT_TRUE(GetActivityId(id) && IsMeetingActivitySession());
  EXPECT_EQ(id, "a1");
  // The last answer still describes a type 2 activity, so the false result comes from the meeting
  // state alone.
  client.Answer(models::in_meeting::kIsInMeeting, false);
  EXPECT_FALSE(IsCurrentMeetingActivity());
  EXPECT_THAT(client.InitialResults(kGetCurrentMeeting), Each(Map("{}")));
}

TEST(Activity, JumpDependsOnRoleAndState) {
  platform_test::Client client;
  // Role 2 jumps even in state 0, while role 3 needs state 2: it stays put in state 1.
  const std::tuple<int, int, bool> cases[] = {{1, 2, false}, {2, 0, true}, {3, 1, false}, {3, 2, true}, {4, 1, true}};
  Variant item;
  for (const auto& [role, state, jumps] : cases) {
    item["activity_info"]["user_role"] = role;
    item["state"] = state;
    EXPECT_EQ(IsActivityJumpInMeeting(&item), jumps) << role << ", " << state;
  }
  EXPECT_FALSE(IsActivityJumpInMeeting(nullptr));
  // `item` still holds role 4 and state 1 from the last case, which jumped, so the switch alone
  // turns the result to false.
  client.SetSwitch("activity", "is_meeting_list_support_activity_tag", false);
  EXPECT_FALSE(IsActivityJumpInMeeting(&item));
}

TEST(Activity, PagesStayOnTheWebHost) {
  platform_test::Client client;
  web::SetWebHost("own.example");
  EXPECT_EQ(GetActivityInviteUrl("/invite?id=1"), "https://own.example/invite?id=1");
  EXPECT_EQ(GetActivityPayUrl(), "https://own.example/events-place/service-order");
  // The host of the given address is replaced and its path kept: other.example/pay opens as
  // own.example/pay.
  JumpToActivityPayWeb(std::make_shared<framework::Context>(), "https://other.example/pay");
  EXPECT_THAT(client.Last("system::Open").GetString("address"), StartsWith("https://own.example/pay"));

  web::SetWebHost("");
  // The slash put before the argument keeps it in the path. Without it, the text would extend the
  // host name.
  EXPECT_EQ(GetActivityLiveUrl(".evil.example"), "https://" + web::GetWebHost() + "/.evil.example");
  EXPECT_TRUE(IsActivitySquareUrl("https://own.example/events-lobby/square?x"));
  EXPECT_FALSE(IsActivitySquareUrl(""));
}

TEST(Activity, ReadsSwitchesAndReportsTheAccountType) {
  platform_test::Client client;
  EXPECT_TRUE(IsSupportActivityMeetingShare());
  EXPECT_TRUE(GetInMeetingChatFromScene().IsNull());
  client.SetSwitch("activity", "support_activity_meeting_share", 2);
  client.SetSwitch("activity", "inmeeting_chat_from_scene", "[1, 2]");
  client.SetSwitch("activity", "meeting_list_activity_merge_loop_count", 3);
  EXPECT_FALSE(IsSupportActivityMeetingShare());
  EXPECT_EQ(GetInMeetingChatFromScene(), Map("[1, 2]"));
  EXPECT_EQ(GetMergeActivityLoopLimit(), 3);
  // No switch is set for the card limit, so this is its default.
  EXPECT_EQ(GetMergeActivityCardLimit(), 10);

  client.Answer(models::account::kGetAccountType, VariantMap{{"account_type", 11}});
  ReportActivityPromotionEvent("e#promo");
  EXPECT_THAT(client.events, ElementsAre(platform_test::Event{"e#promo", {{"type_ticket_buyers_uid", "11"}}}));
}

}  // namespace
}  // namespace velmo_common::utils::activity
