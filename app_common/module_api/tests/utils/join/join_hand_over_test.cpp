/*
 * Checks the hand-over of join parameters to the meeting page and the decision whether a user may
 * schedule a meeting. The first test passes parameters in and reads the page pushes and analytics
 * calls that the client recorded. The Booking fixture starts with every meeting kind blocked, so
 * scheduling is refused until a test lifts a block; further switches decide which button the
 * refusal alert offers.
 */
#include "module_api/utils/join/join_hand_over.h"

#include <gtest/gtest.h>

#include "framework/models/pre_meeting.h"
#include "framework/navigator.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

using framework::UIViewModel;

TEST(JoinHandOver, OpensTheMeetingPage) {
  platform_test::Client client;
  const auto context = framework::module::Navigator::application_context();
  // The function takes a pointer, so the by-value parameter gives each call a Variant of its own
  // to point to.
  const auto hand_over = [&](Variant params) { ConfirmRouterToInMeeting(context, &params); };
  ConfirmRouterToInMeeting(context, nullptr);
  hand_over(VariantMap());
  // Neither a null pointer nor a map without join_params opens a page, while empty join_params are
  // enough below.
  EXPECT_TRUE(client.Calls("Navigator::Push").empty());

  hand_over(VariantMap{{"join_params", VariantMap()}});
  EXPECT_EQ(client.Last("Navigator::Push")["page"], "velmo://page/inmeeting");
  EXPECT_EQ(client.Last("Navigator::Push")["parameters"], (VariantMap{{"from_where", "velmo://page/home"}}));
  // A meeting id of 0 counts as not set and is not passed on to analytics.
  hand_over(VariantMap{{"join_params", VariantMap{{"meeting_item", VariantMap{{"meeting_id", 0}}}}}});
  EXPECT_TRUE(client.Calls("IAnalyticsService::SetMeetingId").empty());

  // The largest 64-bit value, 18446744073709551615. It would come out as -1 if it passed through a
  // signed integer on the way.
  const VariantMap item{{"meeting_id", ~uint64_t{0}}};
  hand_over(VariantMap{{"join_params", VariantMap{{"meeting_item", item}, {"from_where", "else"}}}});
  EXPECT_EQ(client.Last("IAnalyticsService::SetMeetingId")["meeting_id"], "18446744073709551615");
  // The caller's from_where "else" is overwritten with the home page, while the meeting item
  // passes through unchanged.
  EXPECT_EQ(client.Last("Navigator::Push")["parameters"],
            (VariantMap{{"from_where", "velmo://page/home"}, {"meeting_item", item}}));
}

struct Booking : testing::Test {
  Booking() {
    // The three texts differ so that a test can tell from the button which alert it got.
    client.texts[0x13B2E309_id] = "Apply";
    client.texts[0xE40C7229_id] = "Assign";
    client.texts[0xD35AB2FB_id] = "Got it";
    for (const char* kind : {"block-book-meeting", "block-book-webinar-meeting", "block-book-inner-meeting"}) {
      client.SetSwitch("default", kind, true);
    }
  }

  std::vector<std::string> Events() const {
    std::vector<std::string> names;
    // Keeps what follows the first '#'. Without one, find returns npos, and adding 1 wraps to 0,
    // so the whole name is kept.
    for (const auto& event : client.events) names.push_back(event.name.substr(event.name.find('#') + 1));
    return names;
  }

  platform_test::Client client;
  // The initializer uses client, which therefore has to be declared first. The pointer does not
  // own the model.
  UIViewModel* view = static_cast<UIViewModel*>(client.Show(std::make_shared<UIViewModel>()).model.get());
};

using Names = std::vector<std::string>;

TEST_F(Booking, IsBlockedOnlyIfAllMeetingKindsAreBlocked) {
  // Without a view the answer is still no, but the refusal goes to the model call checked next
  // instead of an alert.
  EXPECT_FALSE(CheckCanScheduleMeeting(nullptr));
  EXPECT_EQ(client.Calls(models::pre_meeting::kBookingBlockedWithoutView).size(), 1u);
  EXPECT_TRUE(client.alerts.empty());
  EXPECT_TRUE(client.events.empty());
  // Lifting one of the three blocks is enough to allow scheduling.
  client.SetSwitch("default", "block-book-webinar-meeting", false);
  EXPECT_TRUE(CheckCanScheduleMeeting(view));
  EXPECT_TRUE(client.alerts.empty());
}

TEST_F(Booking, RefusalAlertHasOneButton) {
  EXPECT_FALSE(CheckCanScheduleMeeting(view));
  ASSERT_EQ(client.alerts.size(), 1u);
  EXPECT_TRUE(client.alerts[0].shown);
  EXPECT_EQ(client.alerts[0].settings["SetPositiveText"], "Got it");
  EXPECT_FALSE(client.alerts[0].settings.Has("SetNegativeText"));
  client.alerts[0].Press(UIViewModel::kPositive);
  // Pressing the only button adds no click event; just the exposure is reported.
  EXPECT_EQ(Events(), Names{"organization_members_start_meeting_nopass_pop#all#exposure"});
}

TEST_F(Booking, AlertOffersToRequestOrAssignThePermission) {
  client.SetSwitch("pre-meeting", "apply_for_book_meeting", true);
  EXPECT_FALSE(CheckCanScheduleMeeting(view));
  // The first switch is still on, so the second alert shows that assigning takes precedence over
  // applying.
  client.SetSwitch("default", "corpMember-edit", true);
  EXPECT_FALSE(CheckCanScheduleMeeting(view));
  ASSERT_EQ(client.alerts.size(), 2u);
  EXPECT_EQ(client.alerts[0].settings["SetPositiveText"], "Apply");
  EXPECT_EQ(client.alerts[1].settings["SetPositiveText"], "Assign");

  // Drops the exposure events, so that only clicks are compared at the end.
  client.events.clear();
  client.alerts[0].Press(UIViewModel::kNegative);
  EXPECT_TRUE(client.Calls(models::pre_meeting::kApplyForBooking).empty());
  client.alerts[0].Press(UIViewModel::kPositive);
  client.alerts[1].Press(UIViewModel::kPositive);
  // Closing reports nothing and requests nothing. The four presses thus give three events, and the
  // two calls come from the positive buttons.
  client.alerts[1].Press(UIViewModel::kClose);
  EXPECT_EQ(client.Calls(models::pre_meeting::kApplyForBooking).size(), 2u);
  const std::string alert = "organization_members_start_meeting_nopass_pop#";
  EXPECT_EQ(Events(), (Names{alert + "know#click", alert + "apply#click", alert + "assign#click"}));
}

}  // namespace
}  // namespace velmo_common::utils
