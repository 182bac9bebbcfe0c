/*
 * These tests check how the state of media devices is read and compared, first for the device
 * behind an exception and then for a member of the meeting. A member's record can hold each flag
 * twice: at its top level and in a nested state for the current device. For the local user the
 * nested flag wins, and the update functions copy some of the nested flags to the top. The last
 * test fetches the user who is associated with this one through an index that the audio module
 * supplies.
 */
#include <gtest/gtest.h>

#include "framework/models/audio_module.h"
#include "framework/models/in_meeting_audio.h"
#include "framework/models/in_meeting_video.h"
#include "framework/models/members.h"
#include "module_api/utils/media/device_state.h"
#include "module_api/utils/media/member_devices.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

using platform_test::Map;

// The id is compared with regard to case, and a default state equals one with an empty id and an
// unknown type.
TEST(DeviceState, StatesDifferIfAnyFieldDiffers) {
  const audio::AudioDeviceState mic("mic", audio::kDeviceTypeMic);
  EXPECT_EQ(audio::AudioDeviceState(), audio::AudioDeviceState("", audio::kDeviceTypeUnknown));
  EXPECT_NE(mic, audio::AudioDeviceState("MIC", audio::kDeviceTypeMic));
  EXPECT_NE(mic, audio::AudioDeviceState("mic", audio::kDeviceTypeSpeaker));
  auto copy = mic;
  EXPECT_EQ(copy, mic);
  copy.SetErrorType(audio::kAudioServiceFailed);
  EXPECT_NE(copy, mic);
}

TEST(DeviceState, IsReadFromTheModelsAndKeptOnFailure) {
  platform_test::Client client;
  client.Answer(models::in_meeting_audio::kGetDeviceException,
                Map(R"({"device_id": "spk", "device_type": 6, "error_type": 3})"));
  client.Answer(models::in_meeting_video::kGetCameraState,
                Map(R"({"device_id": "cam", "device_state": 1, "error_type": -201})"));
  audio::AudioDeviceState speaker;
  video::VideoDeviceState camera;
  EXPECT_TRUE(audio::GetDeviceExceptionInfo(speaker));
  EXPECT_TRUE(video::GetDeviceExceptionInfo(camera));

  // With the model gone the reads fail, and the two states must keep the values of the earlier,
  // successful reads.
  client.SetModel(models::kInMeetingAudio, nullptr);
  client.SetModel(models::kInMeetingVideo, nullptr);
  EXPECT_FALSE(audio::GetDeviceExceptionInfo(speaker));
  EXPECT_FALSE(video::GetDeviceExceptionInfo(camera));
  EXPECT_EQ(speaker.GetDeviceId(), "spk");
  EXPECT_EQ(speaker.GetDeviceType(), 6);
  EXPECT_EQ(speaker.GetErrorType(), 3);
  EXPECT_EQ(camera.GetDeviceId(), "cam");
  EXPECT_EQ(camera.GetDeviceState(), 1);
  EXPECT_EQ(camera.GetErrorType(), -201);
}

// Each row names a function, the key that it reads at the top level and the key in the nested
// state.
TEST(MemberDevices, ThisDeviceTakesPrecedenceOnlyForTheLocalUser) {
  platform_test::Client client;
  const std::tuple<bool (*)(const Variant&), const char*, const char*> kFlags[] = {
      {audio::IsDeviceAudioDeviceConnect, "has_audio_in_device", "audio_device_connect"},
      {audio::IsDeviceAudioOn, "audio", "audio_on"},
      {audio::IsDeviceShareAudioOn, "up_audio_share_on", "share_audio_on"},
      {video::IsDeviceHasVideoInDevice, "has_video_in_device", "has_video_in_device"},
      {video::IsDeviceVideoOn, "video", "video_on"},
      {video::IsDeviceScreenShareOn, "screen", "screen_share_on"},
      {video::IsDeviceWebScreenShareOn, "up_web_share_on", "share_web_on"},
  };
  for (const auto& [is_on, key, local_key] : kFlags) {
    SCOPED_TRACE(key);
    for (const bool on : {false, true}) {
      Variant user = VariantMap{{"self", true}, {key, on}};
      EXPECT_EQ(is_on(user), on);
      // The nested flag is set to the opposite, so the result shows which of the two was read. For
      // on = true the three checks give true, false and, once the user is no longer the local one,
      // true again.
      user["current_device_media_state"].Set(local_key, !on);
      EXPECT_EQ(is_on(user), !on);
      user.Set("self", false);
      EXPECT_EQ(is_on(user), on);
    }
    // A record that is not a map counts as "off" and leaves one line in the log.
    EXPECT_FALSE(is_on(VariantArray{}));
    EXPECT_EQ(client.TakeLog(1), std::vector<std::string>{"user_info is not map"});
  }
}

// The first record has no "self", so both functions must leave it as it is, although it has a
// nested state to copy.
TEST(MemberDevices, UpdatesOnlyExistingKeysOfTheLocalUser) {
  platform_test::Client client;
  const Variant before = Map(R"({"has_audio_in_device": true, "audio": false, "up_audio_share_on": true, "video": false,
      "current_device_media_state": {"audio_on": true, "video_on": true, "has_video_in_device": true}})");
  Variant user = before;
  const auto update = [](Variant* record) {
    audio::UpdateDeviceLocalAudio(record);
    video::UpdateDeviceLocalVideo(record);
  };
  update(nullptr);
  update(&user);
  EXPECT_EQ(user, before);

  user.Set("self", true);
  update(&user);
  // Drops the nested state, so that the comparison covers what was copied to the top level.
  user.Remove("current_device_media_state");
  // The nested state has no "audio_device_connect", which counts as false and turns
  // "has_audio_in_device" off. The nested "has_video_in_device" has no counterpart at the top
  // level and is not added. The share flag is not part of the update and stays true.
  EXPECT_EQ(user, Map(R"({"self": true, "has_audio_in_device": false, "audio": true, "up_audio_share_on": true,
                          "video": true})"));
}

TEST(MemberDevices, FetchesTheAssociatedUser) {
  platform_test::Client client;
  Variant user = "unchanged";
  // The audio module gives no index, so the call fails and must not touch the output.
  EXPECT_FALSE(audio::GetAssociateUserInfo(&user));
  EXPECT_EQ(user, "unchanged");

  // The shift is applied before the "or", so this is 2 to the power of 56, plus 7. A double cannot
  // hold that exactly, so an index that passed through one would lose the 7 and fail the last
  // check.
  constexpr int64_t kIndex = int64_t{1} << 56 | 7;
  client.Answer(models::audio_module::kGetAssociatedUser, kIndex);
  EXPECT_FALSE(audio::GetAssociateUserInfo(nullptr));
  EXPECT_TRUE(audio::GetAssociateUserInfo(&user));
  // The index is known but no user is found for it. That still counts as success, and the old text
  // is replaced by an empty map.
  EXPECT_EQ(user, VariantMap{});
  client.Answer(models::members::kGetUserCopy, VariantMap{{"user_id", "ann"}});
  EXPECT_TRUE(audio::GetAssociateUserInfo(&user));
  EXPECT_EQ(user["user_id"], "ann");
  EXPECT_EQ(client.Calls(models::members::kGetUserCopy).back(), kIndex);
}

}  // namespace
}  // namespace velmo_common::utils
