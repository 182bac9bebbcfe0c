/*
 * Checks when a meeting may go into picture in picture, and how a switch to another meeting is
 * worded and requested. A platform_test::Client plays the platform: each test gives it switches,
 * settings, texts or model answers, calls the helpers, and then checks what they return, the alert
 * shown or the recorded model call. An answer stays in force until it is replaced, so the order of
 * steps within a test matters.
 */
#include "module_api/utils/features/pip.h"

#include <gtest/gtest.h>

#include "framework/models/meeting_mode.h"
#include "framework/models/members.h"
#include "framework/models/picture_in_picture.h"
#include "framework/models/room_switch.h"
#include "framework/models/sharing.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"

namespace velmo_common::utils::pip {
namespace {

TEST(Pip, MeetingShrinksByItselfWhenWantedAndAllowed) {
  // Only the first row meets all three conditions. Each other row breaks exactly one of them, so
  // mode 1 alone is enough to refuse.
  const struct {
    bool allowed, wanted;
    int mode;
    bool shrinks;
  } cases[] = {{true, true, 0, true}, {false, true, 0, false}, {true, false, 0, false}, {true, true, 1, false}};
  for (const auto& test : cases) {
    // A new client for each case keeps the state of one case out of the next.
    platform_test::Client client;
    client.SetSwitch("inmeeting", "picinpic_enhance_enable_v2", test.allowed);
    client.settings["meeting.show_pip_enable"] = test.wanted;
    client.Answer(models::meeting_mode::kGetMode, test.mode);
    EXPECT_EQ(IsAutoEnterPipEnable(), test.shrinks) << test.allowed << test.wanted << test.mode;
  }
}

TEST(AvPip, IsOfferedUnlessTheUserSharesTheScreen) {
  platform_test::Client client;
  EXPECT_TRUE(IsAVPipInMeetingEnable());
  client.Answer(models::sharing::kIsScreenSharing, true);
  client.Answer(models::members::kGetSharer, VariantMap{{"is_self", true}});
  EXPECT_FALSE(IsAVPipInMeetingEnable());
  // The user is still the sharer here, but sharing a whiteboard lifts the refusal.
  client.Answer(models::sharing::kIsSharingWhiteboard, true);
  EXPECT_TRUE(IsAVPipInMeetingEnable());
}

TEST(AvPip, StatusTellsWhereItStands) {
  struct Case {
    int status;
    bool prepared, started, stopped;
  };
  // Statuses 1 to 5 count as prepared; of these, 2 and 3 also count as started, 4 and 5 as
  // stopped. 0 and 6 belong to no group.
  for (const Case& test : {Case{0, false, false, false},
                           {1, true, false, false},
                           {2, true, true, false},
                           {3, true, true, false},
                           {4, true, false, true},
                           {5, true, false, true},
                           {6, false, false, false}}) {
    platform_test::Client client;
    EXPECT_FALSE(IsAVPipPrepared());  // nothing is known
    client.Answer(models::picture_in_picture::kGetAvPipStatus, VariantMap{{"av_pip_status", test.status}});
    EXPECT_EQ(IsAVPipPrepared(), test.prepared) << test.status;
    EXPECT_EQ(IsAVPipWillStartOrStarted(), test.started) << test.status;
    EXPECT_EQ(IsAVPipWillStopOrStopped(), test.stopped) << test.status;
  }
}

TEST(SwitchMeeting, AsksByTheSubjectWhenThereIsOne) {
  platform_test::Client client;
  framework::Resource::InitInstance();
  client.texts[0xC0E68E36_id] = "Switch to {subject}?";
  client.texts[0xB13DF52D_id] = "Switch?";
  // A null subject must lead to the plain question, just as a null meeting pointer does, and not
  // to a text with an empty name.
  const Variant named = VariantMap{{"subject", "Tea"}}, unnamed = VariantMap{{"subject", nullptr}};
  auto page = std::make_shared<framework::UIViewModel>();
  const std::pair<const Variant*, const char*> cases[] = {
      {&named, "Switch to Tea?"}, {&unnamed, "Switch?"}, {nullptr, "Switch?"}};
  for (const auto& [meeting, question] : cases) {
    framework::UIViewModel::AlertBuilder alert(page.get());
    BuildSwitchAlert(&alert, meeting);
    alert.Show();
    EXPECT_EQ(client.alerts.back().settings["SetContent"], question);
  }
}

TEST(SwitchMeeting, GoesByTheCodeAlone) {
  platform_test::Client client;
  const Variant meeting = VariantMap{{"meeting_code", "123"}, {"to_meeting_id", 9}, {"leave_reason", 1}, {"key", "x"}};
  // Nothing answers the switch request yet, so the helper reports failure.
  EXPECT_FALSE(SwitchToMeeting(&meeting));
  client.Answer(models::room_switch::kSwitchRoom, true);
  EXPECT_TRUE(SwitchToMeeting(&meeting));
  const Variant request = client.Calls(models::room_switch::kSwitchRoom).back();
  EXPECT_EQ(request["to_meeting_code"], "123");
  // The id 9 and the reason 1 given by the caller are replaced by 0 and 13, while other keys pass
  // through unchanged.
  EXPECT_EQ(request["to_meeting_id"], 0);
  EXPECT_EQ(request["leave_reason"], 13);
  EXPECT_EQ(request["key"], "x");
}

}  // namespace
}  // namespace velmo_common::utils::pip
