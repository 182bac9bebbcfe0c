/*
 * Checks the switch from one meeting to another and the conditions under which picture-in-picture
 * is allowed. A test scripts the answers of the models on its client, calls a utility, and then
 * inspects the result, the alert shown, or the recorded model call. The utilities take no client
 * as an argument, so the client is created before they are called.
 */
#include "module_api/utils/in_meeting/pip.h"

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

TEST(SwitchMeeting, AlertNamesTheSubjectIfThereIsOne) {
  platform_test::Client client;
  framework::Resource::InitInstance();
  client.texts[0xC0E68E36_id] = "Switch to {subject}?";
  client.texts[0xB13DF52D_id] = "Switch?";
  const Variant named = VariantMap{{"subject", "Tea"}}, unnamed = VariantMap{{"subject", nullptr}};
  auto page = std::make_shared<framework::UIViewModel>();
  // A null subject and a null meeting both select the question without a name, so the builder must
  // not format the placeholder with an empty value.
  const std::pair<const Variant*, const char*> cases[] = {
      {&named, "Switch to Tea?"}, {&unnamed, "Switch?"}, {nullptr, "Switch?"}};
  for (const auto& [meeting, question] : cases) {
    framework::UIViewModel::AlertBuilder alert(page.get());
    BuildSwitchAlert(&alert, meeting);
    alert.Show();
    EXPECT_EQ(client.alerts.back().settings["SetContent"], question);
  }
}

TEST(SwitchMeeting, OverridesTheTargetAndKeepsOtherMembers) {
  platform_test::Client client;
  framework::Resource::InitInstance();
  client.texts[0xBC056AF9_id] = "Switching";
  const Variant meeting = VariantMap{{"meeting_code", "123"}, {"to_meeting_id", 9}, {"subject", "Tea"}};
  client.Answer(models::room_switch::kSwitchRoom, true);
  EXPECT_TRUE(SwitchToMeeting(&meeting));
  // A null meeting fails before the model is reached, which is why exactly one call is recorded
  // below.
  EXPECT_FALSE(SwitchToMeeting(nullptr));
  const auto calls = client.Calls(models::room_switch::kSwitchRoom);
  ASSERT_EQ(calls.size(), 1u);
  // The target is rebuilt from the meeting code: to_meeting_id changes from 9 to 0, and
  // to_meeting_code receives "123". The subject passes through unchanged.
  EXPECT_EQ(calls[0], platform_test::Map(R"({"meeting_code": "123", "subject": "Tea", "to_meeting_id": 0,
      "to_meeting_code": "123", "leave_reason": 13, "join_reason": 0, "display_message": "Switching"})"));
  // The zero has to be an unsigned 64-bit integer, so its type is checked apart from its value.
  EXPECT_EQ(calls[0]["to_meeting_id"].integer_type(), base::variant::IntegerType::kUint64);
  // Without the room switch model the same valid meeting is refused.
  client.SetModel(models::kRoomSwitch, nullptr);
  EXPECT_FALSE(SwitchToMeeting(&meeting));
}

TEST(Pip, ClassifiesTheStatus) {
  platform_test::Client client;
  // With no answers set, the status queries report false.
  EXPECT_FALSE(IsAVPipPrepared() || IsInPipMode());
  std::string prepared, starting, stopping;
  // Each string collects the digits of the statuses that its predicate accepts. Statuses 0 and 6
  // are missing from the prepared set, and 7 is prepared but neither starting nor stopping.
  for (int status = 0; status <= 7; ++status) {
    client.Answer(models::picture_in_picture::kGetAvPipStatus, VariantMap{{"av_pip_status", status}});
    if (IsAVPipPrepared()) prepared += std::to_string(status);
    if (IsAVPipWillStartOrStarted()) starting += std::to_string(status);
    if (IsAVPipWillStopOrStopped()) stopping += std::to_string(status);
  }
  EXPECT_EQ(prepared, "123457");
  EXPECT_EQ(starting, "23");
  EXPECT_EQ(stopping, "45");
  client.Answer(models::picture_in_picture::kGetPipMode, VariantMap{{"is_pip_mode", true}});
  EXPECT_TRUE(IsInPipMode());
}

TEST(Pip, AutoEnterNeedsTheSwitchTheSettingAndNoScreenShare) {
  platform_test::Client client;
  // The first row meets the three conditions, and each later row breaks exactly one, so a failure
  // points at the condition that was ignored.
  const std::tuple<bool, bool, int, bool> cases[] = {
      {true, true, 0, true}, {false, true, 0, false}, {true, false, 0, false}, {true, true, 1, false}};
  for (const auto& [server, user, mode, expected] : cases) {
    client.SetSwitch("inmeeting", "picinpic_enhance_enable_v2", server);
    client.settings["meeting.show_pip_enable"] = user;
    client.Answer(models::meeting_mode::kGetMode, mode);
    EXPECT_EQ(IsAutoEnterPipEnable(), expected) << server << user << mode;
  }
}

TEST(Pip, OwnScreenShareBlocksAvPipUnlessItIsAWhiteboard) {
  platform_test::Client client;
  EXPECT_TRUE(IsAVPipInMeetingEnable());
  client.Answer(models::sharing::kIsScreenSharing, true);
  client.Answer(models::members::kGetSharer, VariantMap{{"is_self", true}});
  EXPECT_FALSE(IsAVPipInMeetingEnable());
  // The two earlier answers stay in force, so the whiteboard alone lifts the block.
  client.Answer(models::sharing::kIsSharingWhiteboard, true);
  EXPECT_TRUE(IsAVPipInMeetingEnable());
}

}  // namespace
}  // namespace velmo_common::utils::pip
