/*
 * A fake client stands in for the application here: it answers the queries to the models, fires
 * the device exception event and records the calls, pages and usage events that follow. The
 * fixture first makes the conditions for an alert hold, so that a test can spoil one of them and
 * look at the difference. An alert goes to a registered host: as a page while the notification
 * center is not enabled, otherwise as a banner whose callback the tests invoke. The later tests
 * leave the alert aside and check the posted requests, the effect of an action, its report and the
 * record of texts and actions for a given error.
 */
#include "module_api/utils/media/device_errors/audio_exception.h"

#include <gtest/gtest.h>

#include <functional>

#include "build_settings.h"
#include "framework/models/audio_module.h"
#include "framework/models/event_bus.h"
#include "framework/models/in_meeting.h"
#include "framework/models/in_meeting_audio.h"
#include "framework/models/notification_center.h"
#include "framework/models/room_switch.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/media/audio/audio_connect.h"
#include "testing/client.h"
#include "velmosdk/environment.h"

namespace velmo_common::utils::audio_exception {
namespace {

using namespace models::in_meeting_audio;
using platform_test::Map;
using Calls = std::vector<Variant>;
using Texts = std::vector<std::string>;
namespace center = models::notification_center;

// Tests mostly call Fail() and then look at Pages() or Banner(), depending on whether they have
// answered center::kIsEnabled with true. The texts are looked up by numeric id, so each short word
// here shows which text the code under test has chosen.
class AudioFailure : public testing::Test {
 protected:
  AudioFailure() {
    framework::Resource::InitInstance();
    client.texts = {{0xDD7E21D7_id, "Velmo"},
                    {0x3E5876D2_id, "guide"},
                    {0x03463FC8_id, "mic"},
                    {0x97D1E5C8_id, "speaker"},
                    {0x380110BA_id, "settings"}};
    client.Show(page);
    Prepare();
  }

  // Sets up everything that an alert requires.
  void Prepare() {
    // Tests call Prepare() again after a shutdown or after they have spoiled a condition, so these
    // answers must be repeated here rather than given once in the constructor.
    client.Answer(kHasDeviceException, true);
    client.Answer(models::in_meeting::kIsInMeeting, true);
    client.Answer(models::audio_module::kGetAudioConnectMode, 1);
    RegisterAudioExceptionAlertHost(page->context());
    // Without this call a registered host gets no alert. The choice is also lost when the last
    // host leaves, which is why it is set after the registration each time.
    SetJoinMeetingAudioSelectComplete(true);
  }
  Variant SetState(int error, int device = 5) {
    // Device type 5 appears as "mic" in the texts and 6 as "speaker", so a test that passes no
    // device is about the microphone.
    const Variant state =
        VariantMap{{"device_id", "usb"}, {"device_type", device}, {"error_type", error}, {"user_trigger", true}};
    // The state becomes the model's answer as well as the return value, so code that asks the
    // model and code that reads the event's payload see the same failure.
    client.Answer(kGetDeviceException, state);
    return state;
  }
  // SetState() runs before the event is fired, since it supplies the payload. Error 0 stands for a
  // device that works again.
  void Fail(int error, int device = 5) { client.Fire(kDeviceException, SetState(error, device)); }
  Texts Pages() const { return client.Pages(framework::PageStack::kWindow); }
  // At least one update must have been recorded before this is called, because back() on an empty
  // list is undefined.
  Variant Banner() const { return client.Calls(center::kUpdate).back(); }

  // Calls the banner's own callback, not a copy, so that the sanitizer sees any use after its destruction.
  void Interact(int code) { (*static_cast<std::function<void(int)>*>(Banner()["interactive_block"].AsPtr()))(code); }

  // Compares the beginning of the address and accepts whatever follows the path, for instance
  // query parameters.
  bool OpenedGuide(const char* host, const char* path) const {
    return client.Last("system::Open").GetString("address").find(std::string("https://") + host + path) == 0;
  }

  // The client is declared before the page, so it is destroyed after it.
  platform_test::Client client;
  std::shared_ptr<framework::StatefulViewModel> page = std::make_shared<framework::StatefulViewModel>();
};

// Covers both ways in which the page goes away: the device recovers, or the host asks for it to be
// closed.
TEST_F(AudioFailure, AlertPageStaysUntilTheDeviceWorksOrTheHostClosesIt) {
  Fail(3);
  EXPECT_EQ(Pages(), Texts{"velmo://page/inmeeting/audio_exception_alert"});
  EXPECT_EQ(client.Last("Navigator::Push")["parameters"], Map(R"({"user_trigger": true})"));
  // An event without a payload says nothing about the device, so it must neither close the page
  // nor open a second one.
  client.Fire(kDeviceException);
  EXPECT_EQ(Pages().size(), 1u);
  Fail(0);
  EXPECT_TRUE(Pages().empty());
  Fail(3);
  CloseAudioExceptionAlert();
  EXPECT_TRUE(Pages().empty());
  // Showing and closing the alert leave no usage event behind. Reports are sent separately,
  // through ReportAudioException().
  EXPECT_TRUE(client.events.empty());
}

// Hosts behave like a stack in order of registration: the latest one that is still alive and
// registered receives the next alert.
TEST_F(AudioFailure, HostThatLeavesGivesWayToTheOneBeforeIt) {
  const auto first = page->context(), second = std::make_shared<const framework::Context>();
  const auto host_of_next_alert = [&] {
    // The old calls are dropped first. Otherwise Last() could return the push of an earlier alert
    // when the new failure opens nothing.
    client.calls.clear();
    Fail(3);
    return client.Last("Navigator::Push")["context"].AsPtr();
  };
  RegisterAudioExceptionAlertHost(second);
  EXPECT_EQ(host_of_next_alert(), second.get());
  for (int i = 0; i < 2; ++i) UnregisterAudioExceptionAlertHost(second);  // Only the first call has an effect.
  // If the repeated removal had taken away whichever host was on top, the first host would be gone
  // as well and this would fail.
  EXPECT_EQ(host_of_next_alert(), first.get());

  auto closed = std::make_shared<const framework::Context>();
  RegisterAudioExceptionAlertHost(closed);
  RegisterAudioExceptionAlertHost(second);
  // The hosts are now first, closed, second, and the middle one is destroyed without being
  // unregistered. Once second leaves, the search must pass over the dead entry and arrive at
  // first.
  closed.reset();
  UnregisterAudioExceptionAlertHost(second);
  EXPECT_EQ(host_of_next_alert(), first.get());

  RegisterAudioExceptionAlertHost(second);
  // Removing a host from below the top must not disturb the top one. From here on, second is the
  // one host left.
  UnregisterAudioExceptionAlertHost(first);
  EXPECT_EQ(host_of_next_alert(), second.get());

  // In the next meeting, the user must choose the audio again.
  client.Answer(models::in_meeting::kIsInMeeting, false);
  RegisterAudioExceptionAlertHost(first);
  UnregisterAudioExceptionAlertHost(first);
  client.Answer(models::in_meeting::kIsInMeeting, true);
  // The second host is still registered, so a missing host cannot explain the null. No page was
  // pushed, because a host was removed outside a meeting and the audio choice was forgotten with
  // it.
  EXPECT_EQ(host_of_next_alert(), nullptr);
}

// A handler that runs earlier in the same event registers a new host. The failure must still be
// reported afterwards, and to that new host.
TEST_F(AudioFailure, IsReportedEvenIfItMakesAnotherModuleOpenAHost) {
  client.Shutdown();  // The other module subscribes first.
  const auto settings = std::make_shared<const framework::Context>();
  // The variable is never given a value, since its address is all that is passed on, as the owner
  // of the subscription.
  int owner;
  ModelEvents events(&owner);
  events.Subscribe({{kDeviceException, [&](const Variant*) { RegisterAudioExceptionAlertHost(settings); }}});
  // Registers the page's host before the event, so the settings, registered during the event, are
  // the later host and win.
  Prepare();
  Fail(3);
  EXPECT_EQ(client.Last("Navigator::Push")["context"].AsPtr(), settings.get());
}

// The choice is forgotten when a host is removed outside a meeting, but a room switch, which also
// turns the meeting flag off for a while, must not count as leaving.
TEST_F(AudioFailure, AudioChoiceHoldsForTheWholeMeetingButNotForTheNext) {
  const auto settings = std::make_shared<const framework::Context>();
  const auto shows_alert = [&] {
    client.calls.clear();
    Fail(3);
    return !client.Calls("Navigator::Push").empty();
  };

  // The settings are closed while the user switches rooms.
  RegisterAudioExceptionAlertHost(settings);
  client.Answer(models::in_meeting::kIsInMeeting, false);
  client.Answer(models::room_switch::kIsSwitching, true);
  // At this moment the user is not in a meeting but is switching, so the removal must leave the
  // choice alone.
  UnregisterAudioExceptionAlertHost(settings);
  client.Answer(models::in_meeting::kIsInMeeting, true);
  client.Answer(models::room_switch::kIsSwitching, false);
  EXPECT_TRUE(shows_alert());

  // The user leaves the meeting, and the settings stay open.
  RegisterAudioExceptionAlertHost(settings);
  client.Answer(models::in_meeting::kIsInMeeting, false);
  // The same removal without a switch in progress ends the choice, even though the settings remain
  // registered as a host.
  UnregisterAudioExceptionAlertHost(page->context());
  client.Answer(models::in_meeting::kIsInMeeting, true);
  RegisterAudioExceptionAlertHost(page->context());
  // Host, failure and meeting are all in place again, so the missing choice is what holds the
  // alert back. Setting it below brings the alert at once.
  EXPECT_FALSE(shows_alert());
  SetJoinMeetingAudioSelectComplete(true);
  EXPECT_TRUE(shows_alert());
}

// A device may recover while there is no host. The alert is then out of date, and it must be gone
// once the next host has registered.
TEST_F(AudioFailure, NextHostRemovesTheAlertOfADeviceThatWorksAgain) {
  for (const bool has_center : {false, true}) {
    client.Answer(center::kIsEnabled, has_center);
    // Restores what the previous round has changed: the exception flag is true again and the audio
    // choice, lost with the last host, is made again.
    Prepare();
    Fail(3);
    UnregisterAudioExceptionAlertHost(page->context());
    RegisterAudioExceptionAlertHost(page->context());
    // The failure persists here, so changing the host must keep the alert. With the center enabled
    // there is no page to count, and the absence of a removal shows that the banner stayed.
    EXPECT_EQ(Pages().size(), has_center ? 0u : 1u);
    EXPECT_TRUE(client.Calls(center::kRemove).empty());

    UnregisterAudioExceptionAlertHost(page->context());
    // The flag changes before the event, and no host is registered at the time of either. The
    // registration that follows has to find out that the failure is over.
    client.Answer(kHasDeviceException, false);
    Fail(0);
    RegisterAudioExceptionAlertHost(page->context());
    EXPECT_TRUE(Pages().empty());
    // The call log is not cleared between rounds. The count of 1 in the second round is exact
    // because the first round, without a center, adds no removal.
    EXPECT_EQ(client.Calls(center::kRemove).size(), has_center ? 1u : 0u);
  }
}

// The constructor has already registered a host with the previous model. Registering again must
// attach to the replacement, and doing so twice must not attach twice, or one failure could open
// two pages.
TEST_F(AudioFailure, ModuleMayBeReplacedBeforeAHostRegisters) {
  client.SetModel(models::kInMeetingAudio, std::make_shared<platform_test::TableModel>(models::kInMeetingAudio));
  for (int i = 0; i < 2; ++i) Prepare();
  Fail(3);
  EXPECT_EQ(Pages().size(), 1u);
}

// Each entry breaks a single condition after Prepare() has restored the others, so a banner that
// appears points to a condition that is not checked.
TEST_F(AudioFailure, EachConditionAloneSuppressesTheAlert) {
  ModelEvents other_module(this);
  const std::function<void()> kObstacles[] = {
      [&] { client.Answer(kHasDeviceException, false); },
      [&] { client.Answer(models::in_meeting::kIsInMeeting, false); },
      [&] { client.Answer(models::audio_module::kGetAudioConnectMode, 2); },
      [&] {
        // The host is back, but its removal has cleared the audio choice and nothing sets it
        // again.
        UnregisterAudioExceptionAlertHost(page->context());
        RegisterAudioExceptionAlertHost(page->context());
      },
      [&] {
        // A null context removes all hosts. The choice is then set again, so that the lack of a
        // host is the one obstacle left.
        UnregisterAudioExceptionAlertHost(nullptr);
        SetJoinMeetingAudioSelectComplete(true);
      },
      [&] {
        // The other module answers by writing into the payload of the question, which handlers
        // receive as const, hence Writable(). Prepare() does not undo this subscription, so the
        // entry has to stay last in the table.
        other_module.Subscribe({{models::event_bus::kAskInterruptExceptionAlert, [](const Variant* question) {
                                   Writable(question)->Set("should_interrupt_alert_show", true);
                                 }}});
      },
  };
  client.Answer(center::kIsEnabled, true);
  for (const auto& obstacle : kObstacles) {
    Prepare();
    obstacle();
    Fail(3);
    // The difference of the two addresses is the index of the obstacle, printed if the check
    // fails.
    EXPECT_TRUE(client.Calls(center::kUpdate).empty()) << &obstacle - kObstacles;
  }

  other_module.Drop();
  SetJoinMeetingAudioSelectComplete(false);
  // The choice was withdrawn in the line before, so the banner that follows shows that this call
  // counts as making it.
  audio::ShowDesktopSelectVideoDevice(page->context(), Variant());
  Fail(3);
  // A total of one also shows that none of the suppressed failures produced a late banner.
  EXPECT_EQ(client.Calls(center::kUpdate).size(), 1u);
}

// The banner is updated in place: a new failure changes its texts and its button, while its id
// stays the same.
TEST_F(AudioFailure, OneBannerShowsTheLatestFailure) {
  client.Answer(center::kIsEnabled, true);
  client.texts.insert({{0x6501BA11_id, "no {device_type}, {guide}"},
                       {0x8B09F994_id, "service, {guide}"},
                       {0x13253438_id, "{app_name}: {device_type}, {guide}"}});
  // Error 3 uses the first template. With device 5 the placeholders become "mic" and "guide",
  // which gives "no mic, guide".
  Fail(3);
  const Variant id = Banner()["extension_id"];
  EXPECT_EQ(Banner()["notification_description"], "no mic, guide");
  EXPECT_EQ(Banner()["hyperlink_description"], "guide");

  Fail(5);
  EXPECT_EQ(Banner()["notification_description"], "service, guide");
  EXPECT_FALSE(Banner().Has("action_button_title"));
  // Code 0 is the action button. This banner has none, so the code must do nothing, whereas after
  // the next failure the same code opens the settings. Code 1 is the link in the text.
  Interact(0);
  EXPECT_TRUE(Pages().empty());
  Interact(1);
  EXPECT_TRUE(OpenedGuide(build_settings::kSupportHost, "/support/topic/1473/"));

  Fail(7, 6);
  EXPECT_EQ(Banner()["notification_description"], "Velmo: speaker, guide");
  EXPECT_EQ(Banner()["action_button_title"], "settings");
  EXPECT_EQ(Banner()["extension_id"], id);
  Interact(0);
  EXPECT_EQ(Pages(), Texts{"velmo://page/setting"});
}

// A banner can end in three ways: the user closes it with code 4, the device recovers, or the
// client shuts down. Each must take it out of the center exactly once. The shutdown comes last
// because nothing in the loop registers a host again.
TEST_F(AudioFailure, BannerIsRemovedBeforeItIsDestroyed) {
  client.Answer(center::kIsEnabled, true);
  const std::function<void()> kEndings[] = {[&] { Interact(4); }, [&] { Fail(0); }, [&] { client.Shutdown(); }};
  Variant previous_id;
  for (const auto& end : kEndings) {
    client.calls.clear();
    Fail(3);
    // exchange() stores the new id and returns the one from the round before, so a new banner must
    // not reuse the id of a removed one. In the first round the old value is still empty.
    EXPECT_NE(std::exchange(previous_id, Banner()["extension_id"]), Banner()["extension_id"]);
    // Closing the alert on the host's request applies to the page, so a banner has to survive it.
    CloseAudioExceptionAlert();
    EXPECT_TRUE(client.Calls(center::kRemove).empty());
    end();
    EXPECT_EQ(client.Calls(center::kRemove).size(), 1u);
  }
}

// The center may call back before its update has returned. The banner is then closed from inside
// the call that shows it.
TEST_F(AudioFailure, BannerMayBeClosedWhileItIsBeingShown) {
  client.Answer(center::kIsEnabled, true);
  client.Answer(center::kUpdate, [&](const Variant* banner, Variant*) {
    Interact(4);
    // Reads the banner's data after it has been closed. If closing destroyed the data at once,
    // this would touch freed memory, which a sanitizer would report.
    return banner->Has("notification_description");
  });
  Fail(3);
  EXPECT_EQ(client.Calls(center::kRemove).size(), 1u);
}

// Mode 1 lets both requests through, and mode 2, the telephone, drops them. The requests are
// posted, so the log stays empty until the client runs its tasks.
TEST_F(AudioFailure, RequestsArePostedExceptOnTheTelephone) {
  for (const int mode : {1, 2}) {
    client.Answer(models::audio_module::kGetAudioConnectMode, mode);
    CheckAudioException();
    TryNextAudioException();
  }
  EXPECT_TRUE(client.Calls(kRecheckDeviceException).empty());
  client.Run();
  EXPECT_EQ(client.Calls(kRecheckDeviceException).size(), 2u);  // Registering the host has posted one too.
  EXPECT_EQ(client.Calls(kNextDeviceException).size(), 1u);

  // An empty device id names no device, so the first call is dropped and the list below holds the
  // second one alone.
  MarkAudioExceptionExposure("", true);
  MarkAudioExceptionExposure("usb", true);
  EXPECT_EQ(client.Calls(kMarkExceptionExposure), Calls{Map(R"({"user_trigger": true, "device_id": "usb"})")});
}

// The effects of an action are translated into short strings, so that one table can describe
// pages, model calls, events and opened addresses alike.
TEST_F(AudioFailure, ActionsHaveTheirEffects) {
  const struct {
    int action;
    bool is_final;
    Texts effects;
  } kCases[] = {
      {0, false, {}},
      {1, true, {}},
      {2, true, {}},
      {3, true, {}},
      {4, false, {"velmo://page/setting"}},
      {5, false, {"velmo://page/setting"}},
      {6, true, {"connect mode 0"}},
      {7, true, {}},
      {8, true, {"event 127"}},
      {9, true, {}},
      {10, false, {"guide"}},
      {11, true, {"reboot", "event 126"}},
      {12, true, {}},
  };
  // With this answer the guide is expected at kOverseasHelpHost. The banner test, which does not
  // set it, finds the guide at kSupportHost.
  client.Answer(&velmosdk::utils::version_util::IsPiloraVersion, true);
  for (const auto& row : kCases) {
    SCOPED_TRACE(row.action);
    const auto action = static_cast<AudioExceptionActionType>(row.action);
    EXPECT_EQ(IsFinalAction(action), row.is_final);
    client.calls.clear();
    HandleAudioException(page->context(), action);

    // The effects are gathered by kind, not in the order in which they happened. A row must list
    // them in the same order as the blocks below, as in "reboot" before "event 126".
    Texts effects;
    for (const Variant& push : client.Calls("Navigator::Push")) {
      effects.push_back(push.GetString("page"));
      EXPECT_EQ(push["parameters"], Map(R"({"selected_tab_id": 2, "top_most": true})"));
    }
    for (const Variant& mode : client.Calls(models::audio_module::kSetAudioConnectMode)) {
      effects.push_back("connect mode " + std::to_string(mode.GetInt32("audio_connect_mode", -1)));
    }
    // Appends one "reboot" for each recorded call, so a driver restarted twice would show up as
    // two entries.
    effects.insert(effects.end(), client.Calls(models::audio_module::kRebootAudioDriver).size(), "reboot");
    for (const Variant& event : client.Calls(models::event_bus::kSendMeetingEvent)) {
      effects.push_back("event " + std::to_string(event.GetInt32("event_id")));
    }
    if (OpenedGuide(build_settings::kOverseasHelpHost, "/document/product/1054/35567")) effects.push_back("guide");
    EXPECT_EQ(effects, row.effects);
    // Catches a call that the translation above does not know, in a row that expects no effect.
    EXPECT_EQ(client.calls.empty(), row.effects.empty());
  }
  // Actions 4 and 5 have each opened the settings, and no other action has closed them.
  EXPECT_EQ(Pages(), Texts(2, "velmo://page/setting"));
}

// Reports of kind 0 carry the error and the device type, and those of the other kinds carry
// neither.
TEST_F(AudioFailure, OnlyDeviceFailureReportsDescribeTheDevice) {
  const struct {
    int action, kind;
    bool exposure;
    int error, device;
    // "none" means that the two properties must be missing. An empty string means that they are
    // present without a value, as for error 2 on device 9, neither of which has a code in the
    // report.
    std::string event, reported_error = "none", reported_device = "none";
  } kCases[] = {
      {1, 0, true, 1, 5, "e#audio_device_abnormal#all#exposure", "6", "0"},
      {10, 0, false, 7, 6, "e#audio_device_abnormal#troubleshooting_guide#click", "3", "1"},
      {11, 0, false, 2, 9, "e#audio_device_abnormal#restart_service#click", "", ""},
      {0, 1, true, 0, 5, "e#mic_no_authorization#all#exposure"},
      {10, 1, false, 3, 5, "e#mic_no_authorization#troubleshooting_guide#click"},
      {4, 2, false, 3, 5, "e#audio_device_abnormal#audio_test#click"},
      {2, 0, false, 0, 5, ""},
      {6, 0, false, 3, 5, ""},
  };
  for (const auto& row : kCases) {
    // No event is fired, so the report has to fetch the state from the model.
    SetState(row.error, row.device);
    ReportAudioException(static_cast<AudioExceptionActionType>(row.action), static_cast<AudioAlterReportType>(row.kind),
                         row.exposure);
    std::vector<platform_test::Event> expected;
    // An empty name in the table means that the action sends no report, and the expected list
    // stays empty.
    if (!row.event.empty()) expected.push_back({row.event, {{"c_cpu_arch", "x86"}}});
    if (row.reported_error != "none") {
      expected[0].properties.insert(
          {{"audio_error_type", row.reported_error}, {"input_device_type", row.reported_device}});
    }
    // Takes the recorded events and empties the list, so that the next row starts from nothing.
    EXPECT_EQ(std::exchange(client.events, {}), expected);
  }
}

// The scene selects the actions and the suffix of the title, and the error selects the text. The
// first record is compared in full, the others by the fields that differ.
TEST_F(AudioFailure, AlertRecordDependsOnTheErrorAndTheScene) {
  client.texts.insert({{0x48B78E25_id, "no {device_type} {device_name}{suffix}"},
                       {0xBAF4E2A9_id, "{device_type}: {guide}"},
                       {0xF1CE9C3A_id, "service"},
                       {0x759DABD5_id, "see {guide}"},
                       {0x7F314FAA_id, "bad {device_type} {device_name}{suffix}"},
                       {0x5FA99F84_id, "{app_name}: {guide}"},
                       {0xB4417922_id, "?"},
                       {0xD7AD8537_id, "!"},
                       {0x71509C48_id, "continue"},
                       {0xECB5F6D7_id, "test"}});
  Variant record = VariantMap{};
  // The exception flag is true, but the model has no state to describe yet, so no record can be
  // made.
  EXPECT_FALSE(GetAudioExceptionUIInfo(page.get(), kSceneOfferContinue, &record, nullptr));
  SetState(3);
  EXPECT_TRUE(GetAudioExceptionUIInfo(page.get(), kSceneOfferContinue, &record, nullptr));
  // The title template is filled with "mic", then the device id "usb" as the name, then the suffix
  // "?" of this scene. The third action is unused and has an empty name and type 0.
  EXPECT_EQ(record, Map(R"({"title": "no mic usb?", "content": "mic: guide", "key_word": "guide",
      "key_word_action_type": 10, "main_action_name": "continue", "main_action_type": 3, "sub_action_name": "test",
      "sub_action_type": 4, "third_action_name": "", "third_action_type": 0, "icon_type": 1, "close_action_type": 9,
      "device_id": "usb", "device_type": 5, "error_type": 3})"));

  const std::tuple<int, int, const char*, const char*, int, int> kCases[] = {
      {1, 5, "service", "see guide", 1, 4},
      {1, 7, "bad speaker usb!", "Velmo: guide", 6, 4},
      {2, 3, "no speaker usb", "speaker: guide", 7, 5},
  };
  // The payload names device 6 while the model still holds device 5 with error 3. The titles below
  // say "speaker", so a payload takes precedence over the model.
  Variant payload = VariantMap{{"device_id", "usb"}, {"device_type", 6}};
  for (const auto& [scene, error, title, content, main_action, sub_action] : kCases) {
    payload.Set("error_type", error);
    EXPECT_TRUE(GetAudioExceptionUIInfo(page.get(), static_cast<AudioExceptionScene>(scene), &record, &payload));
    EXPECT_EQ(record["title"], title);
    EXPECT_EQ(record["content"], content);
    EXPECT_EQ(record["main_action_type"], main_action);
    EXPECT_EQ(record["sub_action_type"], sub_action);
  }
  client.Answer(kHasDeviceException, false);
  // A payload does not help once the model says that there is no exception.
  EXPECT_FALSE(GetAudioExceptionUIInfo(page.get(), kSceneOfferContinue, &record, &payload));
}

}  // namespace
}  // namespace velmo_common::utils::audio_exception
