/*
 * Checks the yes-or-no questions and small settings that decide how a member or the member list is
 * shown. The functions draw on user records, answers of the models, feature switches and stored
 * settings, and the fake client supplies all of these. Several tests start with no answer to pin
 * down the default, then change one input at a time, so later checks depend on the earlier steps.
 */
#include "module_api/utils/members/member_state.h"

#include <gmock/gmock.h>

#include "framework/models/authorization.h"
#include "framework/models/in_meeting.h"
#include "framework/models/meeting_settings.h"
#include "framework/models/pre_meeting.h"
#include "framework/models/self_info.h"
#include "testing/people.h"

namespace velmo_common::utils::member {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct MemberState : testing::Test {
  platform_test::Client client;
  platform_test::People people{client};
};

TEST_F(MemberState, RecognizesHostCoHostAndSelfByUserId) {
  people[1] = VariantMap{{"user_id", "ann"}, {"host", true}, {"app_uid", "1"}, {"app_id", "app"}};
  people[2] = VariantMap{{"user_id", "bob"}, {"co_host", true}};
  people[3] = VariantMap{{"user_id", "cleo"}};
  // The columns after the id are host or co-host, host only, and co-host only. An unknown id and
  // an empty one are false in all three.
  const std::tuple<std::string, bool, bool, bool> cases[] = {
      {"ann", true, true, false},   {"bob", true, false, true}, {"cleo", false, false, false},
      {"who", false, false, false}, {"", false, false, false},
  };
  for (const auto& [id, any, host, co_host] : cases) {
    EXPECT_EQ(IsUserHost(id), any) << id;
    EXPECT_EQ(IsUserOnlyHost(id), host) << id;
    EXPECT_EQ(IsUserOnlyCohost(id), co_host) << id;
  }
  EXPECT_FALSE(IsUserSelf("who")) << "an unknown user must not match a logged-out one";
  // Self is recognized by comparing the account in the record with the login data. Ann's two ids
  // match; Bob's record has none.
  client.Answer(models::authorization::kQueryAuthData, VariantMap{{"app_uid", "1"}, {"app_id", "app"}});
  EXPECT_TRUE(IsUserSelf("ann"));
  EXPECT_FALSE(IsUserSelf("bob"));

  // With the login data gone, the flag in the record has to be enough. Bob has neither flag nor
  // account, and two missing accounts must not count as equal.
  people[1]["self"] = true;
  client.Answer(models::authorization::kQueryAuthData, false);
  EXPECT_TRUE(IsUserSelf("ann")) << "the login was lost during the meeting";
  EXPECT_FALSE(IsUserSelf("bob")) << "a telephone participant has no account";
}

TEST_F(MemberState, RecognizesTheHostByAccount) {
  EXPECT_FALSE(IsUserHost("app", "1"));
  client.Answer(models::members::kGetHostIdentity, VariantMap{{"app_id", "app"}, {"app_uid", "1"}});
  EXPECT_TRUE(IsUserHost("app", "1"));
  EXPECT_FALSE(IsUserHost("app", "2"));
  // The call succeeds but names no host. Empty arguments would equal the empty ids, so the
  // function has to reject them.
  client.Answer(models::members::kGetHostIdentity, VariantMap{});
  EXPECT_FALSE(IsUserHost("", ""));
}

TEST_F(MemberState, RecognizesRobotsAndRoomDevices) {
  // The range includes both ends, 50 and 70; 49 and 71 lie just outside.
  for (unsigned id : {50, 70}) EXPECT_TRUE(IsRobot(id)) << id;
  for (unsigned id : {0, 49, 71}) EXPECT_FALSE(IsRobot(id)) << id;
  // Users 1 and 2 have the same instance id and differ only in the robot type, so an id in the
  // robot range is not enough for the filter.
  people[1] = VariantMap{{"robot_user_type", 2}, {"instance_id", 57}};
  people[2] = VariantMap{{"robot_user_type", 1}, {"instance_id", 57}};
  people[3] = VariantMap{{"robot_user_type", 3}, {"instance_id", 80}};
  EXPECT_TRUE(RobotFilter(1));
  EXPECT_FALSE(RobotFilter(2));
  EXPECT_FALSE(RobotFilter(3));

  std::vector<uint64_t> devices, controllers;
  // Scanning all types from 0 to 49 also catches wrong extra matches, such as 31, which lies
  // between two controllers but is not one.
  for (uint64_t type = 0; type < 50; ++type) {
    if (IsRoomoraDevice(type)) devices.push_back(type);
    if (IsRoomoraController(type)) controllers.push_back(type);
  }
  EXPECT_THAT(devices, ElementsAre(20, 21, 22));
  EXPECT_THAT(controllers, ElementsAre(30, 32, 33));
}

TEST_F(MemberState, UserIsInvisibleOnlyForMatchingReasons) {
  // The value is a set of bits: 3 contains reason 2 (3 & 2 = 2) but not reason 4 (3 & 4 = 0). If
  // no reasons are given, the user counts as visible.
  const Variant user = VariantMap{{"user_invisible", 3}};
  EXPECT_TRUE(IsVisibleUser(user, {}));
  EXPECT_FALSE(IsVisibleUser(user, velmosdk::InMeetingUserInvisible{2}));
  EXPECT_TRUE(IsVisibleUser(user, velmosdk::InMeetingUserInvisible{4}));
}

TEST_F(MemberState, WebinarCanHideTheUserCountFromAttendees) {
  client.Answer(models::in_meeting::kIsWebinar, true);
  client.Answer(models::members::kGetSelf, VariantMap{{"role_type", 7}});
  // The count is shown to an attendee as long as no setting forbids it.
  EXPECT_TRUE(IsShowAllUserCount());
  client.Answer(models::meeting_settings::kGetSettings, VariantMap{{"allow_look_audience_count", false}});
  EXPECT_FALSE(IsShowAllUserCount());
  // With the switch off the setting no longer has any effect, and the count is shown again
  // although the setting is still false.
  client.SetSwitch("inmeeting", "allow_look_audience_count", false);
  EXPECT_TRUE(IsShowAllUserCount());
}

TEST_F(MemberState, ClassifiesTilesAsAudioOnlyOrVideo) {
  const Variant video = VariantMap{{"video_on", true}}, self = VariantMap{{"video_on", true}, {"self", true}};
  const Variant sharing = VariantMap{{"screen", true}}, robot = VariantMap{{"screen", true}, {"robot_user_type", 3}};
  const Variant quiet = VariantMap{};
  struct Case {
    // Only a reference is kept, so the variants above have to outlive the table.
    const Variant& user;
    bool forced, audio, video;
  };
  // Forced audio mode turns another user's video tile into an audio tile but leaves the local
  // user's alone. A user who shares a screen is neither, except for a robot, which counts as
  // audio. A null record is neither as well.
  const Case cases[] = {
      {quiet, false, true, false},
      {video, false, false, true},
      {video, true, true, false},
      {self, true, false, true},
      {sharing, false, false, false},
      {robot, false, true, false},
      {Variant::Null(), false, false, false},
  };
  for (const Case& it : cases) {
    client.Answer(models::in_meeting::kGetForceAudioMode, VariantMap{{"enable", it.forced}});
    EXPECT_EQ(IsPureAudioAvailable(it.user), it.audio) << it.user.ToString() << it.forced;
    EXPECT_EQ(IsPureVideoAvailable(it.user), it.video) << it.user.ToString() << it.forced;
  }
}

TEST_F(MemberState, MemberListControlsFollowSwitchesAndMeetingState) {
  EXPECT_EQ(GetMultiDeviceIconType(), 0);
  // The switch value is not passed through: 4 gives icon type 1, and without the switch the type
  // is 0.
  client.SetSwitch("inmeeting", "multi_device_member_list_icon_type", 4);
  EXPECT_EQ(GetMultiDeviceIconType(), 1);

  EXPECT_TRUE(IsWaitingUserRename());
  client.Answer(models::in_meeting::kGetCurrentMeeting,
                VariantMap{{"meeting_item", VariantMap{{"is_anonymous", true}}}});
  EXPECT_FALSE(IsWaitingUserRename());

  // Waiting users alone are not enough; the local user must also be host or co-host to see the
  // list.
  client.Answer(models::members::kGetWaitingRoomUserCount, uint64_t{2});
  EXPECT_FALSE(NeedShowWaitingMemberList());
  client.Answer(models::self_info::kIsHostOrCoHost, true);
  EXPECT_TRUE(NeedShowWaitingMemberList());
}

TEST_F(MemberState, ScheduleTypeIsZeroUntilTheUserChoosesOne) {
  // The stored type 2 is ignored until the model confirms that a setting exists; until then the
  // result is 0.
  client.settings["schedule.meeting.type"] = 2u;
  EXPECT_EQ(ResolveScheduleMeetingType(), 0u);
  client.Answer(models::pre_meeting::kHasScheduleTypeSetting, true);
  EXPECT_EQ(ResolveScheduleMeetingType(), 2u);
}

}  // namespace
}  // namespace velmo_common::utils::member
