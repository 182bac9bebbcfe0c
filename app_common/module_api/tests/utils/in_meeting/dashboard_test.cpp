/*
 * Checks the values behind the meeting dashboard and the address of the rich meeting info page.
 * The statistics are built from several models plus the clock, and a value whose source is missing
 * is left out instead of being sent as a default. The remaining tests cover when each feature is
 * enabled and how the meeting id is added to a configured address.
 */
#include "module_api/utils/in_meeting/dashboard.h"

#include <gtest/gtest.h>

#include "framework/models/account.h"
#include "framework/models/authorization.h"
#include "framework/models/in_meeting.h"
#include "framework/models/meeting_time_limit.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/web/web_urls.h"
#include "testing/client.h"

namespace velmo_common::utils::meeting_dashboard {
namespace {

using Params = std::map<std::string, std::string>;

Params Generate() {
  Params params;
  EXPECT_TRUE(GenerateStatisticsParams(params));
  return params;
}

TEST(Dashboard, StatisticsIncludeOnlyKnownValues) {
  platform_test::Client client;
  // The clock is in milliseconds while the limit times are in seconds, so the current time counts
  // as 1000 in the sums below.
  client.SetClock(0, 1000'000);
  EXPECT_EQ(Generate(), Params());

  client.Answer(models::authorization::kQueryAuthData, VariantMap{{"app_uid", "me"}});
  client.Answer(models::in_meeting::kGetCreator, VariantMap{{"creator_uid", "other"}, {"creator_account_type", 17}});
  EXPECT_EQ(Generate(), (Params{{"is_creator", "0"}, {"meeting_trial_type", "pro"}}));

  client.Answer(models::meeting_time_limit::kGetLimitInfo, VariantMap{{"limit_start_time", uint64_t{900}},
                                                                      {"limit_end_time", uint64_t{1500}},
                                                                      {"start_time", uint64_t{1060}},
                                                                      {"used_promotion_card_num", 2u}});
  client.Answer(models::account::kGetPayPlan, VariantMap{{"promotion_card_numbers", uint64_t{5}}});
  // The limit is 1500 - 900 = 600 and the used part 1000 - 900 = 100. The meeting started at 1060,
  // after the current time, so its duration is 1000 - 1060 = -60: the subtraction must stay signed
  // although the inputs are unsigned.
  Params expected{{"is_creator", "0"},
                  {"meeting_trial_type", "pro"},
                  {"limit_time", "600"},
                  {"limit_time_used", "100"},
                  {"meeting_duration_time", "-60"}};
  EXPECT_EQ(Generate(), expected);

  client.Answer(models::in_meeting::kGetCreator, VariantMap{{"creator_uid", "me"}});
  expected["is_creator"] = "1";
  // This creator answer has no account type, so the key remains with an empty value.
  expected["meeting_trial_type"] = "";
  // Card numbers appear now that the user is the creator; the same two sources were already
  // answered above and gave nothing.
  expected["time_card_nums_used"] = "2";
  expected["time_card_nums"] = "5";
  EXPECT_EQ(Generate(), expected);
}

TEST(Dashboard, DurationsAreZeroWithoutAStartTime) {
  platform_test::Client client;
  client.SetClock(0, 1000'000);
  client.Answer(models::meeting_time_limit::kGetLimitInfo, VariantMap{{"limit_end_time", uint64_t{1500}}});
  // A missing start counts as 0 for the limit, 1500 - 0, but elapsed times are set to 0, as 1000 -
  // 0 would be meaningless.
  EXPECT_EQ(Generate(), (Params{{"limit_time", "1500"}, {"limit_time_used", "0"}, {"meeting_duration_time", "0"}}));
}

TEST(Dashboard, IsDisabledInInternalMeetings) {
  platform_test::Client client;
  EXPECT_TRUE(IsMeetingDashboardEnable());
  client.Answer(models::in_meeting::kIsInMeeting, true);
  client.Answer(models::in_meeting::kIsInternalMeeting, true);
  // The switch is on, yet an internal meeting still disables the dashboard.
  client.SetSwitch("inmeeting", "use_meeting_dashboard", 1);
  EXPECT_FALSE(IsMeetingDashboardEnable());
}

TEST(Dashboard, WebinarsHaveAnInfoUrlWithTheMeetingId) {
  platform_test::Client client;
  client.SetSwitch("inmeeting", "webinar_rich_meeting_info_switch", true);
  // The switch alone is not enough; the meeting must also be a webinar.
  EXPECT_FALSE(IsRichMeetingInfoEnable());
  client.Answer(models::in_meeting::kIsWebinar, true);
  EXPECT_TRUE(IsRichMeetingInfoEnable());

  client.Answer(models::in_meeting::kGetMeetingIdentity, VariantMap{{"meeting_id", uint64_t{7}}});
  web::SetInmeetingMeetingInfoUrl("https://a.example/info");
  // The id is joined with "?" or, if the address already has a query, with "&". In an address with
  // a "#" route it goes after the route, not before the "#".
  EXPECT_EQ(GetRichMeetingInfoUrl(), "https://a.example/info?meeting_id=7");
  web::SetInmeetingMeetingInfoUrl("https://a.example/info?from=7");
  EXPECT_EQ(GetRichMeetingInfoUrl(), "https://a.example/info?from=7&meeting_id=7");
  web::SetInmeetingMeetingInfoUrl("https://a.example/#/info");
  EXPECT_EQ(GetRichMeetingInfoUrl(), "https://a.example/#/info?meeting_id=7");
}

}  // namespace
}  // namespace velmo_common::utils::meeting_dashboard
