/*
 * Checks an indicator that shows the number of the user's devices and announces new ones with a
 * toast. Tests fire model events, move the timers on with client.Run and look at what reached the
 * view. A join writes a toast, 3000 later an animation with the toast's id follows, and the view
 * ends the toast by sending that id back in kAnimationEnd. Without that reply the toast ends
 * itself after another 3000. While it lasts, the device count in the title is held back and
 * immersive mode is refused.
 */
#include "module_api/viewmodel/in_meeting/multi_device_state_view_model.h"

#include <chrono>

#include "framework/models/audio_module.h"
#include "framework/models/authorization.h"
#include "framework/models/event_bus.h"
#include "framework/models/main_window.h"
#include "framework/models/media_devices.h"
#include "framework/models/meeting_mode.h"
#include "framework/models/members.h"
#include "framework/models/multi_device.h"
#include "framework/models/sharing.h"
#include "velmosdk/environment.h"
#include "viewmodel/page_test.h"

namespace velmo {
namespace {

namespace event_bus = models::event_bus;
namespace multi_device = models::multi_device;
using platform_test::Map;
using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;

// The ids on this line and the next go from the model to the view. kExpand and kAnimationEnd go
// the other way, as actions sent by the view.
constexpr int kVisible = 657878, kTitle = 206738, kToast = 962016, kAnimation = 678664, kBreath = 148539;
constexpr int kDidEnterImmersive = 293079, kDidLeaveImmersive = 720325;
constexpr int kExpand = 479601, kAnimationEnd = 918141;
// The device kind the client reports for itself. Join uses 2 by default, so a plain Join comes
// from another kind and may show a toast.
constexpr int kOwnInstance = 1;

class Indicator : public MultiDeviceStateViewModel {
 public:
  using MultiDeviceStateViewModel::is_screen_share_mode_;
  using MultiDeviceStateViewModel::last_s2c_toast_time_;
  // Muting overrides the base class, while an unmuted indicator still leaves the decision to it.
  bool GetIsNeedToast() override { return !muted && MultiDeviceStateViewModel::GetIsNeedToast(); }
  bool muted = false;
};

// A view that closes together with the indicator.
struct ClosingView : framework::IView {
  // Holds a plain pointer and does not own the model, so the model must outlive this view.
  explicit ClosingView(framework::ViewModel* model) : model(model) {}
  void OnPropValue(int id, const Variant& value) override {
    // Detaches the model from inside its own property write, so the model finds itself detached
    // when that write returns.
    if (id == kVisible && !value.AsBoolean()) model->OnViewDetached();
  }
  void OnStatefulData(int, const Variant&) override {}

  framework::ViewModel* model;
};

struct MultiDevice : PageTest {
  // The members below are initialized before this body runs, so the view is already attached when
  // the user logs in. The device list and the visibility therefore reach the model through events.
  MultiDevice()
      : PageTest({{0x60CD48AA_id, "{count} devices"},
                  {0xD10A9FC0_id, "{devicename} joined"},
                  {0xC0C17FF3_id, "{count} joined"}}) {
    client.LogIn();
    client.Answer(&velmosdk::utils::context::GetCurrentInstanceId, kOwnInstance);
    SetDevices(2);
    SetVisible(true);
    // Discards the titles written during setup, so that a test sees just its own.
    Titles();
  }

  void SetVisible(bool visible) {
    // The event carries no value, so the answer has to be in place before it fires.
    client.Answer(multi_device::kIsIndicatorVisible, visible);
    client.Fire(multi_device::kIndicatorVisibilityChanged);
  }

  void SetDevices(size_t count) {
    // The tests look at the number of devices, so the entries themselves stay blank.
    client.Answer(multi_device::kGetOwnDevices, VariantArray(count));
    client.Fire(multi_device::kDeviceListChanged);
  }

  void Join(int instance_id = 2) {
    client.Fire(multi_device::kNewDeviceJoined, VariantMap{{"instance_id", instance_id}, {"device_name", "Phone"}});
  }

  // Takes the recorded writes away as it reads them, so the next call for the same property
  // returns later writes only.
  std::vector<Variant> TakeField(int property, const char* key) {
    std::vector<Variant> values;
    for (const Variant& value : TakeWrites(view, property)) values.push_back(value[key]);
    return values;
  }
  std::vector<Variant> Titles() { return TakeField(kTitle, "MultiDeviceStateTitleFields_kStringSimplifyText"); }
  std::vector<Variant> JoinToasts() { return TakeField(kToast, "MultiDeviceStateToastFields_kStringTitle"); }
  std::vector<Variant> Animations() {
    return TakeField(kAnimation, "MultiDeviceStateToastAnimationFields_kIntegerToastId");
  }

  // Fire returns false when a handler refuses. If nothing refuses, the indicator also tells its
  // view that immersive mode began.
  bool MayEnterImmersiveMode() { return client.Fire(event_bus::kEnterImmersiveMode); }

  // Must stay above view, whose initializer hands this pointer to a shared_ptr. The tests keep
  // using the plain pointer to reach the indicator, and it is valid only as long as that object
  // lives.
  Indicator* indicator = new Indicator;
  platform_test::View& view = client.Show(std::shared_ptr<Indicator>(indicator));
};

TEST_F(MultiDevice, ReportsOneExposurePerShowingAcrossWindows) {
  // A view attached while the indicator is visible gets the title at once, but adds no second
  // exposure event.
  auto& second = client.Show(std::make_shared<Indicator>());
  EXPECT_EQ(second[kTitle], Map(R"({"MultiDeviceStateTitleFields_kStringFullText": "2 devices",
                                    "MultiDeviceStateTitleFields_kStringSimplifyText": "2"})"));
  // Repeating the same visibility neither writes kVisible again nor reports another exposure.
  // Hiding the indicator and showing it again does both.
  SetVisible(true);
  EXPECT_THAT(TakeEventNames(), ElementsAre("e#device_join#all#exposure"));
  SetVisible(false);
  EXPECT_THAT(client.Show(std::make_shared<Indicator>()).writes, IsEmpty());
  SetVisible(true);
  EXPECT_THAT(TakeEventNames(), ElementsAre("e#device_join#all#exposure"));
  EXPECT_THAT(TakeWrites(view, kVisible), ElementsAre(true, false, true));
}

TEST_F(MultiDevice, CountsABurstOfChangesOnce) {
  // Each change first writes the title again with the old count, hence "2" twice. The new count
  // follows 400 + 99 + 1 = 500 after the first change. The second change does not restart the
  // wait, and the 3 in between is never shown.
  SetDevices(3);
  client.Run(400);
  SetDevices(4);
  client.Run(99);
  EXPECT_THAT(Titles(), ElementsAre("2", "2"));
  client.Run(1);
  EXPECT_THAT(Titles(), ElementsAre("4"));
  SetDevices(5);
  client.Run(5000);
  EXPECT_THAT(Titles(), ElementsAre("4", "5"));
}

TEST_F(MultiDevice, ClickOpensTheDevicePageOnceIfAuthorized) {
  TakeEvents();
  view.Act(kExpand, VariantMap{{"y", 8}});
  // Falls within 300 of the first click and is ignored, so the last page opened still has y = 8.
  view.Act(kExpand);
  EXPECT_EQ(client.Last("Navigator::Push")["parameters"], Map(R"({"x": 0.0, "y": 8})"));
  client.Run(300);
  client.Answer(models::sharing::kIsScreenSharing, true);
  view.Act(kExpand);
  EXPECT_EQ(client.Last("Navigator::Push")["parameters"], Map(R"({"x": 5.0})"));
  client.Run(300);
  client.Answer(models::authorization::kIsAuthorized, false);
  // Without authorization the click ends in a toast and is not reported, which leaves two pages
  // and two click events from the four clicks.
  view.Act(kExpand);

  EXPECT_THAT(Toasts(), ElementsAre("Not connected"));
  const char page[] = "velmo://page/inmeeting/device_manage", click[] = "e#device_join#button#click";
  EXPECT_THAT(client.Pages(framework::PageStack::kWindow), ElementsAre(page, page));
  EXPECT_THAT(TakeEventNames(), ElementsAre(click, click));
}

TEST_F(MultiDevice, OnlyModeOneIsScreenShareMode) {
  for (const int mode : {1, 2, 0}) {
    client.Answer(models::meeting_mode::kGetMode, mode);
    client.Fire(models::meeting_mode::kModeChanged, mode);
    // This indicator attaches after the change and has to read the mode, while the first one
    // learns it from the event. Both must reach the same result.
    auto attached_later = std::make_shared<Indicator>();
    client.Show(attached_later);
    EXPECT_EQ(indicator->is_screen_share_mode_, mode == 1);
    EXPECT_EQ(attached_later->is_screen_share_mode_, mode == 1);
  }
}

TEST_F(MultiDevice, AnnouncesANewDevice) {
  client.Answer(models::media_devices::kGetCurrentSpeaker, VariantMap{{"device_id", "speaker"}});
  // In immersive mode the model must ask to leave it before it can show the toast.
  client.Fire(models::main_window::kImmersiveModeChanged, true);
  Join(12);
  EXPECT_EQ(view[kToast], Map(R"({"MultiDeviceStateToastFields_kBooleanVisible": true,
      "MultiDeviceStateToastFields_kBooleanAnimation": true, "MultiDeviceStateToastFields_kIntegerIcon": 8,
      "MultiDeviceStateToastFields_kStringTitle": "Phone joined"})"));
  EXPECT_EQ(client.Last("Navigator::Push")["page"], "velmo://page/inmeeting");
  EXPECT_EQ(client.Last("Navigator::Push")["parameters"], Map(R"({"bringtotop": true})"));
  const Variant sound = client.Calls(models::audio_module::kPreviewSpeaker).at(0);
  EXPECT_EQ(sound["device_id"], "speaker");
  EXPECT_EQ(sound["on"], true);
  EXPECT_EQ(sound["loop_count"], 1);
  EXPECT_THAT(sound.GetString("file_path"), EndsWith("raw/multi_device_join_meeting_sound.wav"));

  // The count changes while the toast is up, so the title has to wait. It appears as "3" once the
  // view reports the end of the animation.
  SetDevices(3);
  client.Run(2999);
  EXPECT_THAT(Animations(), IsEmpty());
  client.Run(1);
  EXPECT_THAT(Animations(), ElementsAre(1));
  SetDevices(3);
  EXPECT_THAT(Titles(), IsEmpty());

  view.Act(kAnimationEnd, 1);
  EXPECT_THAT(Titles(), ElementsAre("3"));
  EXPECT_EQ(client.Timers(), 0u);
  EXPECT_THAT(client.Calls(event_bus::kSendEvent),
              ElementsAre(Map(R"({"event_id": 13, "request_with_no_timer": true, "request_with_delay": false})"),
                          Map(R"({"event_id": 12, "delay": true})")));
}

TEST_F(MultiDevice, AnnouncesTheDeviceThatMakesTheIndicatorVisible) {
  SetVisible(false);
  Titles();
  // The answer changes but no visibility event fires, so the join itself must make the model read
  // the visibility, then write the title and the toast.
  client.Answer(multi_device::kIsIndicatorVisible, true);
  Join();
  EXPECT_EQ(view[kVisible], true);
  EXPECT_EQ(view[kToast]["MultiDeviceStateToastFields_kBooleanVisible"], true);
  EXPECT_THAT(Titles(), ElementsAre("2"));

  // The visibility event arrives late and brings nothing new. It must not disturb the running
  // toast, which still ends with id 1.
  client.Fire(multi_device::kIndicatorVisibilityChanged);
  client.Run(3000);
  view.Act(kAnimationEnd, 1);
  EXPECT_TRUE(MayEnterImmersiveMode());
}

TEST_F(MultiDevice, ToastShowsTheIconOfTheDeviceKind) {
  // A device of the client's own kind gets no toast, so the client uses an id that is not in the table.
  client.Answer(&velmosdk::utils::context::GetCurrentInstanceId, 99);
  const std::pair<int, int> cases[] = {{1, 0}, {2, 2}, {3, 3}, {4, 4}, {5, 0}, {6, 5}, {7, 6}, {12, 8}, {16, 7}};
  for (const auto& [instance_id, icon] : cases) {
    Join(instance_id);
    EXPECT_THAT(TakeField(kToast, "MultiDeviceStateToastFields_kIntegerIcon"), ElementsAre(icon)) << instance_id;
    // A join during a running toast would be merged into "2 joined" with the common icon 7,
    // whatever its kind.
    client.Run(6000);  // Lets the toast end.
  }
}

TEST_F(MultiDevice, LeavesThePageWhereItIsIfTheWindowSaysSo) {
  client.Answer(models::main_window::kNeedsBringToFront, false);
  Join(5);
  EXPECT_EQ(view[kToast]["MultiDeviceStateToastFields_kIntegerIcon"], 0);
  EXPECT_THAT(client.Calls("Navigator::Push"), IsEmpty());
  EXPECT_THAT(client.Calls(event_bus::kSendEvent), IsEmpty());
}

TEST_F(MultiDevice, RefusesImmersiveModeDuringAToast) {
  Join();
  // The handler answers by changing the request: it clears the flag and adds a reason. The view is
  // not told about the refused attempt.
  Variant request = VariantMap{{"can_enter_immersive_mode", true}};
  EXPECT_FALSE(client.Fire(event_bus::kEnterImmersiveMode, request));
  EXPECT_EQ(request, Map(R"({"can_enter_immersive_mode": false, "reason": "Multi device join toast visible"})"));
  EXPECT_THAT(TakeWrites(view, kDidEnterImmersive), IsEmpty());

  view.Act(kAnimationEnd, 1);
  EXPECT_TRUE(MayEnterImmersiveMode());
  client.Fire(event_bus::kLeaveImmersiveMode);
  EXPECT_EQ(TakeWrites(view, kDidEnterImmersive).size(), 1u);
  EXPECT_EQ(TakeWrites(view, kDidLeaveImmersive).size(), 1u);
}

TEST_F(MultiDevice, LaterDevicesReplaceTheToast) {
  Join();
  client.Run(1000);
  // The second join replaces the toast and restarts its 3000, so the animation comes at 1000 +
  // 3000 with id 2, and toast 1 never gets one.
  Join();
  client.Run(3000);
  EXPECT_THAT(Animations(), ElementsAre(2));
  client.Run(1000);
  Join();
  EXPECT_THAT(JoinToasts(), ElementsAre("Phone joined", "2 joined", "3 joined"));
  EXPECT_EQ(view[kToast]["MultiDeviceStateToastFields_kIntegerIcon"], 7);
  // This reply belongs to a toast that has since been replaced, so it must not end toast 3.
  view.Act(kAnimationEnd, 2);
  client.Run(3000);
  EXPECT_THAT(Animations(), ElementsAre(3));
  EXPECT_FALSE(MayEnterImmersiveMode());

  view.Act(kAnimationEnd, 3);
  // The count of joined devices starts again once a toast has ended, so this one shows the device
  // name instead of "4 joined".
  Join();
  EXPECT_THAT(JoinToasts(), ElementsAre("Phone joined"));
}

TEST_F(MultiDevice, ShowsOnlyTheLastToastIfADeviceJoinsWhileThePageComesToTheFront) {
  client.Answer(models::main_window::kNeedsBringToFront, [this, joined = false](const Variant*, Variant*) mutable {
    // The second device joins while the first is still being handled. The exchange lets this
    // happen once, as the inner Join asks the same question and would otherwise recurse without
    // end. The outer join must then notice that its toast is outdated and write nothing.
    if (!std::exchange(joined, true)) Join();
    return true;
  });
  Join();
  EXPECT_THAT(JoinToasts(), ElementsAre("2 joined"));
  client.Run(3000);
  EXPECT_THAT(Animations(), ElementsAre(2));
  view.Act(kAnimationEnd, 2);
  EXPECT_EQ(client.Timers(), 0u);
}

TEST_F(MultiDevice, EndsTheToastItselfIfTheViewDoesNot) {
  for (const bool visible : {true, false}) {
    Join();
    client.Run(3000);
    SetVisible(visible);
    // Neither reply ends the toast: the first carries no id, and the second has the right id but
    // arrives while the indicator is hidden. The toast therefore lasts its full 3000 more, and a
    // hidden indicator gets no title at the end.
    view.Act(kAnimationEnd, visible ? Variant() : Animations().back());
    client.Run(2999);
    EXPECT_FALSE(MayEnterImmersiveMode());
    client.Run(1);
    EXPECT_TRUE(MayEnterImmersiveMode());
    EXPECT_EQ(Titles().size(), visible ? 1u : 0u);
  }
}

TEST_F(MultiDevice, MakesWayForServerToasts) {
  Join();
  // A server toast starts the animation at once instead of after 3000. The second one finds it
  // already running and does not start it again.
  client.Fire(models::members::kServerToastShown);
  client.Fire(models::members::kServerToastShown);
  EXPECT_THAT(Animations(), ElementsAre(1));
  client.Run(5000);
  EXPECT_THAT(Animations(), IsEmpty());

  for (const int age : {0, 2000}) {
    const auto before = std::chrono::steady_clock::now();
    client.Fire(models::members::kServerToastShown);
    EXPECT_GE(indicator->last_s2c_toast_time_, before);
    EXPECT_LE(indicator->last_s2c_toast_time_, std::chrono::steady_clock::now());
    // The model compares real clock times, which client.Run does not move, so the stored time is
    // shifted back instead. At age 0 the new toast gives way at once; at 2000 it runs its normal
    // course.
    indicator->last_s2c_toast_time_ -= std::chrono::milliseconds(age);
    Join();
    client.Run();
    EXPECT_EQ(Animations().size(), age < 2000 ? 1u : 0u);
    client.Run(6000);
  }
}

TEST_F(MultiDevice, DeviceOfTheOwnKindOnlyBreathes) {
  // The breath effect depends on a switch that is still off here, so a device of the client's own
  // kind has no visible effect.
  Join(kOwnInstance);
  EXPECT_THAT(TakeWrites(view, kBreath), IsEmpty());
  client.SetSwitch("inmeeting", "multiple_device_join_breath_effect", true);
  Join(kOwnInstance);
  EXPECT_THAT(TakeWrites(view, kBreath), ElementsAre(true));

  indicator->muted = true;
  // Muted joins leave no trace: the toast shown later names one device rather than counting the
  // muted one too.
  Join(kOwnInstance);
  Join();
  indicator->muted = false;
  Join();
  client.Run(3000);
  // With a toast up, the breath is not written to kBreath. The animation data carries the request
  // for it instead.
  Join(kOwnInstance);
  EXPECT_THAT(TakeWrites(view, kBreath), IsEmpty());
  EXPECT_THAT(JoinToasts(), ElementsAre("Phone joined"));
  EXPECT_EQ(view[kAnimation]["MultiDeviceStateToastAnimationFields_kBooleanNeedBreathEffect"], true);
}

TEST_F(MultiDevice, NextMeetingStartsWithoutTheOldToast) {
  SetDevices(3);
  Join();
  // The count, the toast and the server toast have all been set going by now, so the check after
  // Detach covers the timers of each.
  client.Fire(models::members::kServerToastShown);
  view.Detach();
  EXPECT_EQ(client.Timers(), 0u);
  EXPECT_THAT(client.Subscriptions(), IsEmpty());
  view.Attach();
  EXPECT_TRUE(MayEnterImmersiveMode());
  Join();
  EXPECT_EQ(JoinToasts().back(), "Phone joined");
}

TEST_F(MultiDevice, NextViewReceivesNothingFromTheOldMeeting) {
  client.SetSwitch("inmeeting", "multiple_device_join_breath_effect", true);
  Join(kOwnInstance);
  Join();
  client.Run(3000);
  view.Detach();
  SetVisible(false);
  // The same model gets a new view. Its stored toast, animation and breath values must not be
  // passed on.
  auto& next_view = client.Show(view.model);
  EXPECT_THAT(next_view.writes, IsEmpty());
  Join();
  EXPECT_EQ(next_view[kToast]["MultiDeviceStateToastFields_kStringTitle"], "Phone joined");
}

TEST_F(MultiDevice, ReportsANewExposureOnlyIfTheIndicatorWasHiddenInBetween) {
  TakeEvents();
  view.Detach();
  view.Attach();
  EXPECT_THAT(TakeEventNames(), IsEmpty());

  view.Detach();
  // The model has no subscriptions while detached, so it finds out that the indicator was hidden
  // when it attaches again. Detaching alone does not start a new exposure.
  SetVisible(false);
  view.Attach();
  SetVisible(true);
  EXPECT_THAT(TakeEventNames(), ElementsAre("e#device_join#all#exposure"));
}

TEST_F(MultiDevice, KeepsNoToastIfTheViewClosesWithTheIndicator) {
  const auto closing_view = std::make_shared<ClosingView>(indicator);
  view.model->SetView(closing_view);
  client.Answer(multi_device::kIsIndicatorVisible, false);
  // The join makes the model read the visibility and write false, on which the view detaches it.
  // The join must stop there, without storing a toast or starting a timer.
  Join();
  EXPECT_EQ(client.Timers(), 0u);
  EXPECT_FALSE(indicator->GetPropValue(kToast));
}

TEST_F(MultiDevice, KeepsNoToastIfDetachedWhileShowingIt) {
  const auto detach = [this](const Variant*, Variant*) {
    view.Detach();
    return true;
  };
  client.Answer(models::main_window::kNeedsBringToFront, detach);
  client.Answer(event_bus::kSendEvent, detach);
  // In immersive mode the first call is the request to leave it.
  for (const bool immersive : {false, true}) {
    SCOPED_TRACE(immersive);
    client.Fire(models::main_window::kImmersiveModeChanged, immersive);
    Join();
    EXPECT_EQ(client.Timers(), 0u);
    EXPECT_THAT(JoinToasts(), IsEmpty());
    view.Attach();
    EXPECT_TRUE(MayEnterImmersiveMode());
    // Removes the detaching answer used in the first round, so that in the second round the detach
    // comes from the request to leave immersive mode.
    client.Answer(models::main_window::kNeedsBringToFront, true);
  }
}

TEST_F(MultiDevice, MovedIndicatorRemembersTheServerToastAndHandlesItsOwnEvents) {
  client.Fire(models::members::kServerToastShown);
  view.Detach();
  auto moved = std::make_shared<Indicator>(std::move(*indicator));
  // Gives up the view's hold on the old object, so the indicator pointer must not be used from
  // here on. Later events have to reach the moved object alone.
  view.model.reset();
  auto& moved_view = client.Show(moved);
  Join();
  client.Run();
  // The animation comes without any waiting, which shows that the time of the server toast moved
  // along with the object.
  EXPECT_EQ(TakeWrites(moved_view, kAnimation).size(), 1u);
  moved_view.Detach();
  EXPECT_THAT(client.Subscriptions(), IsEmpty());
}

}  // namespace
}  // namespace velmo
