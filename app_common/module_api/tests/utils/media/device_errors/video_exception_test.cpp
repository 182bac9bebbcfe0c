/*
 * These tests feed camera errors to the video alert through a fake client and watch four results:
 * what the video model is told, how many alerts are open, where they are opened and which usage
 * event is sent. The treatment depends on the error and on earlier ones, since one error is first
 * answered with a retry and raises an alert when it comes again. Hosts are registered with the
 * page that they belong to, which decides the look of the alert and whether a request may close
 * it. The last tests check errors raised by the client itself, the reports of actions and the
 * record that describes an alert.
 */
#include "module_api/utils/media/device_errors/video_exception.h"

#include <gtest/gtest.h>

#include "build_settings.h"
#include "framework/models/in_meeting_video.h"
#include "framework/models/media_devices.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/pages.h"
#include "testing/client.h"
#include "velmosdk/environment.h"

namespace velmo_common::utils::video_exception {
namespace {

using namespace models::in_meeting_video;
using platform_test::Map;
using Texts = std::vector<std::string>;

constexpr char kAlertPage[] = "velmo://page/video_exception_alert";

// The constructor registers a host over the meeting, so a test starts with alerts enabled. What
// the model is told collects in told, and a test empties it when it needs a fresh start.
class CameraFailure : public testing::Test {
 protected:
  CameraFailure() {
    for (const auto& [function, name] : {std::pair{kRetryCamera, "retry"}, {kCameraExceptionHandled, "handled"}}) {
      // The name is captured as a copy under the same name, because C++17 does not let a lambda
      // capture a structured binding directly.
      client.Answer(function, [this, name = name](const Variant* payload, Variant*) {
        EXPECT_EQ(payload->GetString("device_id"), "cam");
        told.push_back(name);
        return true;
      });
    }
    client.Show(page);
    RegisterVideoExceptionAlertHost(page->context(), pages::kInMeeting);
  }

  Variant SetState(int error) {
    const Variant state =
        VariantMap{{"device_id", "cam"}, {"device_state", 2}, {"error_type", error}, {"user_trigger", true}};
    // The state is answered on request and also returned, so that Fail() can send the same data as
    // the event's payload.
    client.Answer(kGetCameraState, state);
    return state;
  }
  void Fail(int error) { client.Fire(kCameraException, SetState(error)); }
  size_t OpenAlerts() const { return client.Pages(framework::PageStack::kWindow).size(); }
  // Takes the events and leaves the list empty, so that a later call sees new ones alone. No event
  // gives an empty name, and more than one fails the test.
  std::string TakeEvent() {
    const auto events = std::exchange(client.events, {});
    EXPECT_LE(events.size(), 1u);
    return events.empty() ? "" : events[0].name;
  }

  platform_test::Client client;
  std::shared_ptr<framework::StatefulViewModel> page = std::make_shared<framework::StatefulViewModel>();
  Texts told;
};

// The steps form one sequence and depend on each other. Error -130 is retried the first time and
// raises an alert the second time, until error 0 closes the alert and makes a retry possible
// again.
TEST_F(CameraFailure, EachErrorHasItsOwnTreatment) {
  const std::string failure = "e#cam_device_abnormal#all#exposure";
  const struct {
    int error;
    Texts told;
    size_t alerts;
    std::string event;
  } kSequence[] = {
      {-999, {}, 0, failure},
      {-130, {"retry"}, 0, ""},
      {-201, {"handled"}, 1, "e#cam_no_authorization#all#exposure"},
      {-130, {"handled"}, 1, failure},
      {0, {"handled", "retry"}, 0, ""},
      {-130, {"retry"}, 0, ""},
      {-121, {}, 1, failure},
  };
  for (const auto& step : kSequence) {
    SCOPED_TRACE(&step - kSequence);
    Fail(step.error);
    // Empties told after each step, so that a step is compared with its own messages.
    EXPECT_EQ(std::exchange(told, {}), step.told);
    EXPECT_EQ(OpenAlerts(), step.alerts);
    EXPECT_EQ(TakeEvent(), step.event);
  }
}

// An alert over the meeting closes when asked to, and one over the settings stays. The page over
// which it was opened decides this.
TEST_F(CameraFailure, OnlyAnAlertOverTheMeetingClosesOnRequest) {
  Fail(-121);
  Variant push = client.Last("Navigator::PushModal");
  EXPECT_EQ(push["page"], kAlertPage);
  EXPECT_EQ(push["parent_page"], pages::kInMeeting);
  EXPECT_EQ(push["parameters"], Map(R"({"user_trigger": true})"));
  HandleCloseVideoException();
  EXPECT_EQ(OpenAlerts(), 0u);

  // Registers the same context again with another page, which takes the place of the old one. An
  // alert over the settings is also opened without a mask.
  RegisterVideoExceptionAlertHost(page->context(), pages::kSettings);
  Fail(-121);
  EXPECT_EQ(client.Last("Navigator::PushModal")["parameters"],
            Map(R"({"user_trigger": true, "modal_show_mask": false})"));
  // The host is back over the meeting, but the open alert was raised over the settings, so the
  // request must still leave it open.
  RegisterVideoExceptionAlertHost(page->context(), pages::kInMeeting);
  HandleCloseVideoException();
  EXPECT_EQ(OpenAlerts(), 1u);
}

// The parent page and the context of an alert both come from the latest host, and they return to
// the earlier host once the latest one leaves.
TEST_F(CameraFailure, HostThatLeavesGivesWayToTheOneBeforeIt) {
  const auto settings = std::make_shared<const framework::Context>();
  RegisterVideoExceptionAlertHost(settings, pages::kSettings);
  Fail(-121);
  EXPECT_EQ(client.Last("Navigator::PushModal")["parent_page"], pages::kSettings);
  for (int i = 0; i < 2; ++i) UnregisterVideoExceptionAlertHost(settings);  // Only the first call has an effect.
  // Had the repeated removal dropped another host, this failure would have none left, and the last
  // push would still be the one over the settings.
  Fail(-121);
  EXPECT_EQ(client.Last("Navigator::PushModal")["parent_page"], pages::kInMeeting);
  EXPECT_EQ(client.Last("Navigator::PushModal")["context"].AsPtr(), page->context().get());
}

// The camera recovers while no host is registered, so both the open alert and the used-up retry
// are out of date until the next host comes.
TEST_F(CameraFailure, NextHostForgetsTheFailureOfACameraThatWorksAgain) {
  Fail(-130);
  // The first error was answered with a retry, and this one raises the alert that is checked
  // below.
  Fail(-130);
  UnregisterVideoExceptionAlertHost(page->context());
  Fail(0);
  // Without a host the recovery goes unnoticed, and the alert is still open.
  EXPECT_EQ(OpenAlerts(), 1u);
  RegisterVideoExceptionAlertHost(page->context(), pages::kInMeeting);
  EXPECT_EQ(OpenAlerts(), 0u);
  told.clear();
  Fail(-130);
  // A retry instead of an alert shows that the earlier attempts were forgotten together with the
  // failure.
  EXPECT_EQ(told, Texts{"retry"});
  EXPECT_EQ(OpenAlerts(), 0u);
}

// Registration must attach to the model that is current at that time, and a repeated one must not
// attach twice, or a single failure would push two alerts.
TEST_F(CameraFailure, ModuleMayBeReplacedBeforeAHostRegisters) {
  client.SetModel(models::kInMeetingVideo, std::make_shared<platform_test::TableModel>(models::kInMeetingVideo));
  for (int i = 0; i < 2; ++i) RegisterVideoExceptionAlertHost(page->context(), pages::kInMeeting);
  Fail(-121);
  EXPECT_EQ(client.Calls("Navigator::PushModal").size(), 1u);
}

TEST_F(CameraFailure, NothingHappensWithoutAPayloadOrAHost) {
  client.Fire(kCameraException);
  // A null context removes all hosts. The two errors that follow would otherwise have told the
  // model something, opened an alert and sent an event.
  UnregisterVideoExceptionAlertHost(nullptr);
  Fail(-201);
  Fail(0);
  EXPECT_TRUE(told.empty());
  EXPECT_EQ(OpenAlerts(), 0u);
  EXPECT_EQ(TakeEvent(), "");
  client.Shutdown();
  EXPECT_TRUE(client.Subscriptions().empty());
}

// An error raised by the client takes its device id from the current camera, is passed on to the
// model and opens an alert like one that the model has reported.
TEST_F(CameraFailure, ClientCanRaiseOneItself) {
  client.Answer(models::media_devices::kGetCurrentCamera, VariantMap{{"device_id", "cam"}});
  RaiseVideoException(-201);
  EXPECT_EQ(client.Calls(kReportCameraException),
            std::vector{Map(R"({"device_id": "cam", "device_state": 1, "error_type": -201, "user_trigger": false})")});
  EXPECT_EQ(OpenAlerts(), 1u);
  EXPECT_EQ(TakeEvent(), "");  // The camera's state is unknown.

  // Without a host, the next error is passed on but not treated. Otherwise it could reach the
  // fixture's check, which accepts "cam" as the device id.
  UnregisterVideoExceptionAlertHost(nullptr);
  client.Answer(models::media_devices::kGetCurrentCamera, [](const Variant*, Variant* result) {
    // The answer writes an id and then reports failure. The id must be discarded, so an empty one
    // is passed on.
    result->Set("device_id", "unplugged");
    return false;
  });
  RaiseVideoException(-201);
  EXPECT_EQ(client.Calls(kReportCameraException).back()["device_id"], Variant(""));
}

// The columns are the action, the kind of report, whether the action is final and the expected
// event. An empty event means that no report is sent.
TEST_F(CameraFailure, ActionsAreReportedWithTheCamerasState) {
  SetState(-130);
  const std::tuple<int, int, bool, const char*> kCases[] = {
      {-1, 0, true, ""},
      {0, 0, false, ""},
      {1, 0, true, "e#cam_device_abnormal#understood#click"},
      {2, 1, true, "e#cam_no_authorization#cancel#click"},
      {3, 1, true, "e#camera_exception#close#click"},
      {4, 0, false, "e#cam_device_abnormal#troubleshooting_guide#click"},
      {4, 1, false, "e#cam_no_authorization#troubleshooting_guide#click"},
      {5, 1, true, "e#cam_no_authorization#settings#click"},
      {6, 0, true, ""},
  };
  for (const auto& [number, kind, is_final, event] : kCases) {
    const auto action = static_cast<VideoExceptionActionType>(number);
    EXPECT_EQ(IsFinalAction(action), is_final) << number;
    ReportVideoException(action, static_cast<VideoAlterReportType>(kind), false);
    // Joins the two properties to check both at once: "cam" and "-130". The body does not run for
    // a row without an event.
    for (auto& sent : client.events) EXPECT_EQ(sent.properties["device_id"] + sent.properties["error_type"], "cam-130");
    EXPECT_EQ(TakeEvent(), event);
    HandleVideoException(page->context(), action);
  }
  const auto opened = client.Calls("system::Open");
  // Handling takes no kind, so the two rows of action 4 account for both addresses.
  ASSERT_EQ(opened.size(), 2u);
  const std::string guide = std::string("https://") + build_settings::kSupportHost + "/support/topic/1474/";
  EXPECT_EQ(opened[0].GetString("address").substr(0, guide.size()), guide);
}

// The record is filled from the payload if there is one, and otherwise from the exception that the
// model holds.
TEST_F(CameraFailure, AlertRecordDescribesThePayloadOrTheCurrentFailure) {
  framework::Resource::InitInstance();
  client.texts = {{0x3B096F12_id, "guide"},   {0x19004508_id, "denied"},   {0xBFA164F1_id, "see {guide}"},
                  {0x560A8F70_id, "cancel"},  {0xC78D29BF_id, "settings"}, {0x0D4B0FE6_id, "no start"},
                  {0x2DAD6D95_id, "missing"}, {0x889272D4_id, "ok"},       {0x64B1B1CC_id, "{device_id}: {guide}"}};
  // The extra key shows that a record is added to and not replaced. The second variant stays
  // empty, so it cannot take any fields.
  Variant record = VariantMap{{"other", 1}}, not_a_map;
  EXPECT_FALSE(GetVideoExceptionUIInfo(page.get(), {}, &record, nullptr));
  client.Answer(kGetCameraException, SetState(-201));
  // The failure is available now, so the missing page and the unusable record are what make these
  // two calls fail. Neither may leave the record half filled.
  EXPECT_FALSE(GetVideoExceptionUIInfo(nullptr, {}, &record, nullptr));
  EXPECT_FALSE(GetVideoExceptionUIInfo(page.get(), {}, &not_a_map, nullptr));
  EXPECT_EQ(record.Size(), 1u);
  EXPECT_TRUE(GetVideoExceptionUIInfo(page.get(), {}, &record, nullptr));
  // The camera's state arrives as "device_state" and appears in the record as "device_status".
  EXPECT_EQ(record, Map(R"({"other": 1, "title": "denied", "content": "see guide", "key_word": "guide",
      "key_word_action_type": 4, "main_action_name": "cancel", "main_action_type": 2, "sub_action_name": "settings",
      "sub_action_type": 5, "icon_type": 1, "close_action_type": 3, "device_id": "cam", "device_status": 2,
      "error_type": -201})"));

  client.Answer(&velmosdk::utils::version_util::IsPiloraVersion, true);
  const std::tuple<int, const char*, const char*, int> kCases[] = {
      {-130, "no start", "cam: guide", 1}, {-121, "missing", "cam: guide", 1}, {-999, "", "", 0}};
  for (const auto& [error, title, content, sub_action] : kCases) {
    const Variant payload = SetState(error);
    EXPECT_TRUE(GetVideoExceptionUIInfo(page.get(), {}, &record, &payload));
    EXPECT_EQ(record["title"], title);
    EXPECT_EQ(record["content"], content);
    // The record is reused from the call above, so the old keyword and main action have to be
    // overwritten rather than left in place.
    EXPECT_EQ(record["key_word"], "");
    EXPECT_EQ(record["main_action_type"], 0);
    EXPECT_EQ(record["sub_action_type"], sub_action);
  }
}

}  // namespace
}  // namespace velmo_common::utils::video_exception
