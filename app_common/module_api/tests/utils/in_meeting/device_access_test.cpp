/*
 * Checks how microphone and camera permission is obtained and how its result reaches callbacks,
 * reports and the mic view. A decided permission runs a callback immediately. An undecided one
 * sends a prompt, and a subscription waits for the answer, which must end that subscription and
 * run the callback at most once. Tests record callback names in one string, so their order is
 * checked too.
 */
#include "module_api/utils/in_meeting/device_access.h"

#include <gmock/gmock.h>

#include "framework/models/audio_module.h"
#include "framework/models/camera_preview.h"
#include "framework/models/in_meeting_audio.h"
#include "framework/models/in_meeting_video.h"
#include "framework/models/media_devices.h"
#include "framework/models/members.h"
#include "framework/models/sharing.h"
#include "framework/models/video_push.h"
#include "testing/client.h"

namespace velmo_common::utils::inmeeting {
namespace {

namespace devices = models::media_devices;
using platform_test::Map;
using Variants = std::vector<Variant>;

struct DeviceAccess : testing::Test {
  static constexpr int kUndecided = 0, kGranted = 1, kRefused = 2;

  // Sets both devices at once. The mic state is a plain number, while the camera answer also
  // carries an accessible flag that has to agree with it.
  void SetState(int state) {
    client.Answer(models::audio_module::kGetMicAccessState, state);
    client.Answer(devices::kGetCameraAccess,
                  VariantMap{{"camera_state", state}, {"camera_accessible", state == kGranted}});
  }
  std::function<void()> Record(std::string name) {
    return [this, name] { called += name + " "; };
  }
  // Gives the target of the latest peer call, by which a test can answer one particular prompt.
  int64_t LastPrompt() const { return client.Last("Model::P2PCall").GetInteger("target"); }

  platform_test::Client client;
  std::string called;
};

TEST_F(DeviceAccess, DecidedPermissionIsReportedAndAnsweredImmediately) {
  for (int state : {kGranted, kRefused}) {
    SetState(state);
    AccessMic(Record("mic"), Record("no-mic"), "test", true);
    AccessCamera(Record("camera"), Record("no-camera"), "test");
    // Null callbacks and a null source must be accepted for both outcomes.
    AccessCamera(nullptr, nullptr, nullptr);
    EXPECT_EQ(IsMicAccessible("test", true), state == kGranted);
    EXPECT_EQ(IsCameraAccessible("test"), state == kGranted);
  }
  EXPECT_EQ(called, "mic camera no-mic no-camera ");
  // Two reports for two rounds: AccessMic sends one each time, while IsMicAccessible asks the same
  // question without reporting.
  EXPECT_EQ(client.Calls(models::in_meeting_audio::kReportMicAccess),
            (Variants{Map(R"({"from": "test", "is_mic_access": true})"),
                      Map(R"({"from": "test", "is_mic_access": false})")}));
  EXPECT_EQ(client.Calls(models::in_meeting_video::kReportCameraAccess).at(0),
            Map(R"({"from": "test", "is_camera_access": true})"));
  EXPECT_TRUE(client.Subscriptions().empty());
}

TEST_F(DeviceAccess, UnknownStateCountsAsRefused) {
  client.SetModel(models::kMediaDevices, nullptr);
  client.SetModel(models::kAudioModule, nullptr);
  // A null source must not break the log line, which prints the word nullptr in its place.
  AccessMic(Record("mic"), Record("no-mic"), nullptr, true);
  AccessCamera(Record("camera"), Record("no-camera"), "test");
  EXPECT_EQ(called, "no-mic no-camera ");
  EXPECT_THAT(client.TakeLog(), testing::Contains(testing::EndsWith("from[nullptr]")));
}

TEST_F(DeviceAccess, MicNeedsPermissionOnlyWithComputerAudio) {
  SetState(kRefused);
  // With false as the last argument the connect mode decides. In mode 2 the mic is accessible
  // despite the refusal, and in mode 1 the refusal counts.
  for (int mode : {2, 1}) {
    client.Answer(models::audio_module::kGetAudioConnectMode, mode);
    AccessMic(Record("mic"), Record("no-mic"), "test", false);
    EXPECT_EQ(IsMicAccessible("test", false), mode == 2);
  }
  EXPECT_EQ(called, "mic no-mic ");
}

TEST_F(DeviceAccess, RefusedPromptCallsBackOnlyForTheCamera) {
  SetState(kUndecided);
  for (bool granted : {true, false}) {
    AccessMic(Record("mic"), Record("no-mic"), "test", true);
    AccessCamera(Record("camera"), Record("no-camera"), "test");
    // The bar marks the moment before the answers, so a callback that ran too early would appear
    // to its left.
    called += "| ";
    client.Fire(devices::kMicAccessAnswered, granted);
    client.Fire(devices::kCameraAccessAnswered, granted);
  }
  // After the refusal "no-mic" is missing: a refused mic prompt ends silently, while the camera
  // runs its refusal callback.
  EXPECT_EQ(called, "| mic camera | no-camera ");
  EXPECT_EQ(client.Calls(devices::kAskMicAccess).at(0), Map(R"({"from": "test", "is_mic_access": false})"));
  EXPECT_TRUE(client.Subscriptions().empty());
}

TEST_F(DeviceAccess, TwoPromptsWaitIndependently) {
  SetState(kUndecided);
  auto captured = std::make_shared<int>();
  AccessCamera([captured] { ++*captured; }, nullptr, "first");
  const int64_t first = LastPrompt();
  AccessCamera(Record("second"), Record("no-second"), "second");

  // Naming the target answers the first prompt alone, and the second keeps waiting.
  client.Fire(devices::kCameraAccessAnswered, true, first);
  EXPECT_EQ(*captured, 1);
  // A count of 1 proves that the answered callback was destroyed, so its captures do not outlive
  // the prompt.
  EXPECT_EQ(captured.use_count(), 1);
  EXPECT_EQ(called, "");

  // An answer without a value counts as a refusal. The first callback must not run again.
  client.Fire(devices::kCameraAccessAnswered);
  EXPECT_EQ(*captured, 1);
  EXPECT_EQ(called, "no-second ");
}

TEST_F(DeviceAccess, AnswerMayArriveInsideThePromptAndAgainInsideTheCallback) {
  SetState(kUndecided);
  const auto answer = [&] { client.Fire(devices::kCameraAccessAnswered, true); };
  // The answer arrives before the prompt call returns, so the subscription has to exist before the
  // prompt is sent.
  client.Answer(devices::kAskCameraAccess, [&](const Variant*, Variant*) { return answer(), true; });
  AccessCamera(
      [&] {
        // Answering again from inside the callback must not start it a second time, or it would
        // recurse without end.
        answer();
        called += "camera";
      },
      nullptr, "test");
  EXPECT_EQ(called, "camera");
  EXPECT_TRUE(client.Subscriptions().empty());
}

// The sanitizers also check that this observer is destroyed safely with the client.
TEST_F(DeviceAccess, UnansweredPromptKeepsWaiting) {
  SetState(kUndecided);
  auto captured = std::make_shared<int>();
  AccessMic([captured] { ++*captured; }, nullptr, "test", true);
  // A camera answer must not satisfy a mic prompt. The count of 2 below is this pointer plus the
  // copy in the waiting callback.
  client.Fire(devices::kCameraAccessAnswered, true);
  EXPECT_EQ(*captured, 0);
  EXPECT_EQ(captured.use_count(), 2);
}

TEST_F(DeviceAccess, OpenCameraPushesVideo) {
  // No camera state has been set, yet the success callback runs and access is reported as true, so
  // OpenCamera does not wait for a permission answer.
  OpenCamera(Record("opened"), Record("failed"), "test", 3);
  PushVideo(false, 4);
  EXPECT_EQ(called, "opened ");
  EXPECT_EQ(client.Calls(models::in_meeting_video::kReportCameraAccess),
            Variants{Map(R"({"from": "test", "is_camera_access": true})")});
  EXPECT_EQ(client.Calls(models::camera_preview::kLocalVideoOpening).size(), 1u);
  EXPECT_EQ(client.Calls(models::video_push::kPushLocalVideo),
            (Variants{Map(R"({"on": true, "scene": 3})"), Map(R"({"on": false, "scene": 4})")}));
}

TEST_F(DeviceAccess, MicViewIsShownForAConnectedOrForbiddenMic) {
  EXPECT_FALSE(ShouldDisplayMicView());
  client.Answer(models::audio_module::kGetAudioConnectMode, 1);
  // The view appears if the device is connected or permission is refused, but a share that hides
  // it overrides both.
  const auto is_shown = [&](bool connected, int state, bool hidden_by_share) {
    const VariantMap media{{"audio_device_connect", connected}};
    client.Answer(models::members::kGetSelf, VariantMap{{"self", true}, {"current_device_media_state", media}});
    client.Answer(models::sharing::kHidesMicView, hidden_by_share);
    SetState(state);
    return ShouldDisplayMicView();
  };
  EXPECT_TRUE(is_shown(true, kGranted, false));
  EXPECT_TRUE(is_shown(false, kRefused, false));
  EXPECT_FALSE(is_shown(false, kGranted, false));
  EXPECT_FALSE(is_shown(true, kGranted, true));
}

}  // namespace
}  // namespace velmo_common::utils::inmeeting
