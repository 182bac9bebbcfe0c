#include "module_api/utils/in_meeting/in_meeting_state.h"

#include <gtest/gtest.h>

#include "framework/models/cast.h"
#include "framework/models/in_meeting.h"
#include "framework/models/in_meeting_video.h"
#include "framework/models/meeting_mode.h"
#include "framework/models/members.h"
#include "framework/models/recording.h"
#include "framework/models/sharing.h"
#include "testing/client.h"
#include "velmosdk/environment.h"
#include "velmosdk/media_engine.h"
#include "velmosdk/meeting_service.h"

namespace velmo_common::utils::inmeeting {
namespace {

namespace in_meeting = models::in_meeting;
using platform_test::Map;

TEST(InMeetingState, JoiningCountsOnlyWithIncludeJoining) {
  for (auto sign : {in_meeting::kIsJoining, in_meeting::kIsJoinPending}) {
    platform_test::Client client;
    EXPECT_FALSE(IsInMeeting(true));
    client.Answer(sign, true);
    EXPECT_TRUE(IsInMeeting(true));
    EXPECT_FALSE(IsInMeeting(false));
  }
}

TEST(InMeetingState, ReadsTheCurrentMeetingsTypeAndId) {
  platform_test::Client client;
  EXPECT_EQ(GetCurrentMeetingType(), -1);
  EXPECT_FALSE(IsCurrentMeeting("0"));
  client.Answer(in_meeting::kGetCurrentMeeting, Map(R"({"meeting_item": {"meeting_type": 5, "meeting_id": 123}})"));
  EXPECT_EQ(GetCurrentMeetingType(), 5);
  EXPECT_TRUE(IsCurrentMeeting("123"));
  EXPECT_FALSE(IsCurrentMeeting("12"));
  client.Answer(in_meeting::kGetCurrentMeeting, Map(R"({"meeting_item": {"meeting_type": "5", "meeting_id": 0}})"));
  EXPECT_EQ(GetCurrentMeetingType(), -1);
  EXPECT_FALSE(IsCurrentMeeting(""));
}

TEST(InMeetingState, DetectsCastingByMeetingTypeOrCastState) {
  const struct {
    int meeting_type, cast_state;
    bool is_cast;
  } cases[] = {{4, 0, true}, {5, 0, true}, {0, 3, true}, {3, 1, false}};
  for (const auto& [meeting_type, cast_state, is_cast] : cases) {
    platform_test::Client client;
    Variant meeting;
    meeting["meeting_item"].Set("meeting_type", meeting_type);
    client.Answer(in_meeting::kGetMeetingInformation, meeting);
    client.Answer(models::cast::kGetCastState, cast_state);
    EXPECT_EQ(IsCastMeeting(), is_cast) << meeting_type << " " << cast_state;
  }
}

TEST(InMeetingState, ScreenShareModeIsFalseIfTheModelCallFails) {
  for (bool succeeds : {true, false}) {
    platform_test::Client client;
    client.Answer(models::meeting_mode::kGetMode, [succeeds](const Variant*, Variant* mode) {
      *mode = 1;
      return succeeds;
    });
    EXPECT_EQ(IsInScreenShareMode(), succeeds);
  }
}

TEST(InMeetingState, DistinguishesOwnAndOthersWebSharing) {
  platform_test::Client client;
  client.Answer(models::members::kGetSharer, Map(R"({"up_web_share_on": true})"));
  EXPECT_TRUE(IsWebSharingByOther());
  EXPECT_TRUE(IsSharing());

  velmosdk::MeetingSelfInfo self;
  self.web_share_on = true;
  client.Answer(&velmosdk::IMeetingService::GetSelfInfo, self);
  EXPECT_FALSE(IsWebSharingByOther());
  EXPECT_FALSE(IsWebSharing());
  client.Answer(models::sharing::kIsWebSharingBySelf, true);
  EXPECT_TRUE(IsWebSharing());
}

TEST(InMeetingState, DistinguishesOwnAndOthersScreenSharing) {
  platform_test::Client client;
  client.Answer(models::members::kGetSharer, Map(R"({"is_self": true})"));
  EXPECT_FALSE(IsScreenSharingBySelf());  // The user is sharing a web page.
  client.Answer(models::sharing::kIsScreenSharing, true);
  EXPECT_TRUE(IsScreenSharingBySelf());

  client.Answer(models::in_meeting_video::kGetStreams, Map(R"({"stream_info_map": {"a": {}, "b": {}}})"));
  const struct {
    nuvap::av::StreamInfo stream;
    bool is_other;
  } cases[] = {{{2, 2}, true}, {{2, 1}, false}, {{1, 2}, false}};
  for (const auto& test : cases) {
    client.Answer(&nuvap::av::IMediaEngine::GetStreamInfo,
                  [&](const std::string& id) { return id == "b" ? test.stream : nuvap::av::StreamInfo(); });
    EXPECT_EQ(HasOtherScreenShareUser(), test.is_other) << test.stream.kind << " " << test.stream.direction;
  }
  client.Answer(nuvap::av::GetMediaEngine, nullptr);
  EXPECT_FALSE(HasOtherScreenShareUser());
}

TEST(InMeetingState, DetectsAudioConnectedOnAnotherDevice) {
  platform_test::Client client;
  client.Answer(velmosdk::utils::context::GetCurrentInstanceId, 2);
  client.Answer(in_meeting::kIsInMeeting, true);
  EXPECT_FALSE(IsMultipleDevicesJoinedInMeeting());
  EXPECT_EQ(client.log.back().text, "self_info is nil or wrong");

  const struct {
    std::vector<velmosdk::MeetingSelfDevice> devices;
    bool several, other_has_sound;
  } cases[] = {
      {{{1, true}}, false, false}, {{{2, true}, {1, false}}, true, false}, {{{2, true}, {1, true}}, true, true}};
  for (const auto& test : cases) {
    velmosdk::MeetingSelfInfo self;
    self.valid = true;
    self.devices = test.devices;
    client.Answer(&velmosdk::IMeetingService::GetSelfInfo, self);
    EXPECT_EQ(IsMultipleDevicesJoinedInMeeting(), test.several);
    EXPECT_EQ(IsAudioConnectedByOtherInstance(), test.other_has_sound);
  }
  client.Answer(in_meeting::kIsInMeeting, false);
  EXPECT_FALSE(IsAudioConnectedByOtherInstance());
}

TEST(InMeetingState, DetectsWebSharingDuringACloudRecording) {
  const Variant sharer = Map(R"({"up_web_share_on": true})");
  const struct {
    const char* recording;
    bool is_cloud;
  } cases[] = {{R"({"record_state": 2, "record_type": 1})", true},
               {R"({"record_state": 0, "record_type": 1})", false},
               {R"({"record_state": 2, "record_type": 2})", false}};
  for (const auto& [recording, is_cloud] : cases) {
    platform_test::Client client;
    client.Answer(models::recording::kGetRecordInfo, Map(recording));
    EXPECT_EQ(IsWebShareAndCloudRecording(sharer), is_cloud) << recording;
    EXPECT_EQ(client.InitialResults(models::recording::kGetRecordInfo).at(0), Map("{}"));
    EXPECT_FALSE(IsWebShareAndCloudRecording(Variant()));
  }
}

TEST(InMeetingState, TabSwitchIsReadOnlyOnce) {
  platform_test::Client client;
  client.SetSwitch("inmeeting", "inmeeting_tab_switch", true);
  EXPECT_TRUE(GetInmeetingTabUISwitch());
  client.SetSwitch("inmeeting", "inmeeting_tab_switch", false);
  EXPECT_TRUE(GetInmeetingTabUISwitch());
}

TEST(InMeetingState, CustomerDataMustBeNonEmptyBase64) {
  platform_test::Client client;
  const struct {
    const char* data;
    bool is_valid;
  } cases[] = {{"aGk=", true}, {"", false}, {"?", false}, {nullptr, false}};
  for (const auto& [data, is_valid] : cases) EXPECT_EQ(IsValidCustomerData(data), is_valid);
  EXPECT_TRUE(IsValidCustomerData("c2VjcmV0"));
  EXPECT_EQ(client.log.back().text, "check customer data:6 bytes");
}

}  // namespace
}  // namespace velmo_common::utils::inmeeting
