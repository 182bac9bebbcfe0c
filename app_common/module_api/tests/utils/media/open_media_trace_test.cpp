/*
 * These tests follow the trace that measures how long it takes to open the camera or the
 * microphone. A run waits for four steps in order: the result of the access check, which comes as
 * a model event, and then the request, the response and the completion, which come through a
 * delegate of the meeting service. A run in which all steps succeed sends one report with the time
 * of each step, and a failed step ends it silently. The same tests run for both media, and they
 * also count the listeners to show that a finished run leaves none behind.
 */
#include "module_api/utils/media/open_media_trace.h"

#include <gtest/gtest.h>

#include "framework/models/in_meeting_audio.h"
#include "framework/models/in_meeting_video.h"
#include "module_api/utils/foundation/variant.h"
#include "testing/client.h"
#include "velmosdk/services.h"

namespace velmo_common::utils {
namespace {

using Audio = velmosdk::IMeetingAudioCtrlDelegate;
using Video = velmosdk::IMeetingVideoCtrlDelegate;

constexpr int kSteps = 4;

// The parameter is true for the camera and false for the microphone.
class OpenMediaTrace : public testing::TestWithParam<bool> {
 protected:
  bool Start() { return video ? StartVideoStateMachine(true) : StartAudioStateMachine(false); }

  // Reports the outcome of a step. Arguments that the library must ignore say the opposite.
  void Report(int step, bool ok) {
    if (step == 0 && video) {
      client.Fire(models::in_meeting_video::kCameraAccessResult, VariantMap{{"is_camera_access", ok}, {"from", "bar"}});
    } else if (step == 0) {
      client.Fire(models::in_meeting_audio::kMicAccessResult, VariantMap{{"is_mic_access", ok}, {"from", "bar"}});
    } else if (video) {
      // Tell() passes the lambda to the delegates that are registered at the moment. If none is
      // waiting, the step goes nowhere.
      client.Tell<Video>([&](Video& state) {
        if (step == 1) state.OnRequsetPushVideo(ok, !ok, 0);
        if (step == 2) state.OnResponsePushVideo(ok);
        // The code in the second argument contradicts the first on purpose: -1 on success and 0 on
        // failure.
        if (step == 3) state.OnPushVideoComplete(ok, ok ? -1 : 0, nullptr);
      });
    } else {
      client.Tell<Audio>([&](Audio& state) {
        if (step == 1) state.OnRequsetPushAudio(ok, !ok, !ok);
        if (step == 2) state.OnPushAudioResponse(ok);
        if (step == 3) state.OnPushAudioComplete(ok, ok ? -1 : 0, nullptr);
      });
    }
  }

  // Lets the steps succeed, after 10, 20, 30 and 40 ms.
  void Succeed(int first, int end) {
    for (int step = first; step < end; ++step) {
      // The clock moves before the step is reported, so the wait counts towards that step. A full
      // run takes 10 + 20 + 30 + 40 = 100 ms.
      client.Run(10 * (step + 1));
      Report(step, true);
    }
  }

  size_t Listeners() {
    // The empty lambdas do nothing. Tell() is called for the number of delegates that it has
    // reached.
    return client.Subscriptions().size() + client.Tell<Video>([](Video&) {}) + client.Tell<Audio>([](Audio&) {});
  }

  platform_test::Client client;
  // This has to be declared before the two strings below, which are initialized from it in order
  // of declaration.
  const bool video = GetParam();
  const std::string medium = video ? "video" : "audio";
  const std::string total_key = video ? "total_duration_time_video" : "total_duration_time";
};

INSTANTIATE_TEST_SUITE_P(, OpenMediaTrace, testing::Bool());

TEST_P(OpenMediaTrace, ReportsTheDurationOfEachStep) {
  EXPECT_TRUE(Start());
  Succeed(0, kSteps);
  const platform_test::Event report{"e#open_" + medium + "_stream_info",
                                    {{video ? "check_camera_access_state" : "check_mic_access_state", "10"},
                                     {medium + "_xmpp_sended_state", "20"},
                                     {medium + "_xmpp_received_state", "30"},
                                     {medium + "_strova_handle_state", "40"},
                                     {medium + "_sm_end_state", "0"},
                                     {total_key, "100"},
                                     {"open_" + medium + "_from", "bar"},
                                     {"c_cpu_arch", "x86"}}};
  EXPECT_EQ(client.events, std::vector{report});
  EXPECT_EQ(Listeners(), 0u);
}

// Fails at each step in turn. The steps that still come afterwards must not revive the run.
TEST_P(OpenMediaTrace, FailedStepEndsTheRunWithoutAReport) {
  for (int failed = 0; failed < kSteps; ++failed) {
    Start();
    Succeed(0, failed);
    Report(failed, false);
    EXPECT_EQ(Listeners(), 0u) << failed;
    Succeed(failed, kSteps);
  }
  EXPECT_TRUE(client.events.empty());

  Start();
  Succeed(0, kSteps);
  ASSERT_EQ(client.events.size(), 1u);
  // The first report after a failure carries one more property. The report in the test above,
  // which is compared in full, does not have it.
  EXPECT_EQ(client.events[0].properties.count(medium + "_fail_case_state"), 1u);
}

TEST_P(OpenMediaTrace, RestartDropsTheRunningTrace) {
  for (int reached = 0; reached < kSteps; ++reached) {
    Start();
    // A single listener means that the new run has replaced the old one, whichever step that had
    // reached.
    EXPECT_EQ(Listeners(), 1u);
    Succeed(0, reached);
  }
  Start();
  Succeed(1, kSteps);  // These come too early to count.
  EXPECT_TRUE(client.events.empty());
  Succeed(0, kSteps);
  ASSERT_EQ(client.events.size(), 1u);
  // The early steps are ignored, but they move the clock by 20 + 30 + 40 = 90 ms after the start.
  // The full run adds 100 ms, which gives 190.
  EXPECT_EQ(client.events[0].properties[total_key], "190");
}

// The run waits for a different step in each round, first on a model event and later on a
// delegate, and a shutdown must release either.
TEST_P(OpenMediaTrace, ShutdownRemovesTheWaitingState) {
  for (int reached = 0; reached < kSteps; ++reached) {
    Start();
    Succeed(0, reached);
    client.Shutdown();
    EXPECT_EQ(Listeners(), 0u) << reached;
  }
}

TEST_P(OpenMediaTrace, ToleratesAMissingPayloadOrService) {
  Start();
  client.Fire(models::in_meeting_video::kCameraAccessResult);
  client.Fire(models::in_meeting_audio::kMicAccessResult);
  // An access result without a payload counts as a failure, so the run ends instead of waiting on.
  EXPECT_EQ(Listeners(), 0u);

  // The access check is a model event and still arrives, but the later steps need the meeting
  // service. The run cannot finish, and a new one must still be able to start.
  client.Answer(&velmosdk::utils::service::GetMeetingService, nullptr);
  Start();
  Succeed(0, kSteps);
  EXPECT_TRUE(Start());
  EXPECT_TRUE(client.events.empty());
}

}  // namespace
}  // namespace velmo_common::utils
