/*
 * Covers the AI settings page around the effects: who holds the camera, when its preview runs,
 * navigation, pendants with their pay guide, and reporting. Tests drive the page by actions from
 * the view, events from the models and presses on alerts, and then look at properties, recorded
 * calls, pages and toasts. Much of it concerns time: a visit lasts from attaching to detaching,
 * and answers that arrive after it must have no effect. Recorded calls add up until they are
 * cleared, so the order of the checks within a test matters.
 */
#include "framework/models/authorization.h"
#include "framework/models/camera_preview.h"
#include "framework/models/event_bus.h"
#include "framework/models/in_meeting.h"
#include "framework/models/in_meeting_video.h"
#include "framework/models/meeting_settings.h"
#include "framework/models/pay_page.h"
#include "framework/models/red_dots.h"
#include "framework/models/settings_window.h"
#include "framework/models/upgrade_guide.h"
#include "framework/models/video_decoration.h"
#include "velmosdk/services.h"
#include "viewmodel/settings/ai_settings_test.h"

namespace velmo {
namespace {

namespace beauty_engine = models::beauty_engine;
namespace camera_preview = models::camera_preview;
namespace media_devices = models::media_devices;
namespace pendants = models::pendants;
using namespace ai_settings;
using platform_test::Map;
using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

// The answers give the default camera a separate preview device. A camera property of "side"
// therefore shows that the page has looked up the preview device, and "default" that it has not or
// that there is none.
struct AiPage : AiSettingsTest {
  AiPage() {
    client.Answer(media_devices::kGetCurrentCamera, VariantMap{{"device_id", "default"}});
    client.Answer(camera_preview::kGetPreviewCameras, Map(R"({"device_id": "default", "preview_device_id": "side"})"));
    client.Answer(pendants::kPayGuide,
                  Map(R"({"title": {"text": "Go pro"}, "content": {"text": "Paid", "color": "FF0000"},
        "button_list": [{"type": 1, "text": "Buy"}, {"type": 2, "text": "No"}, {"type": 0, "text": "Later"}],
        "event": {"name": "guide_shown", "params": {"from": "pendant"}}})"));
  }

  void SelectItem(int index) { client.Fire(models::settings_window::kItemSelected, VariantMap{{"item_index", index}}); }

  // Returns "on" of each request that switched the default camera's preview since the last call.
  std::vector<bool> TakePreviewSwitches() {
    // This empties the whole record and not just the preview requests. Checks of other calls from
    // the same step have to come first, as in the test of taking and releasing the camera.
    std::vector<bool> switches;
    for (const Variant& request : client.Calls(media_devices::kSwitchCameraPreview)) {
      EXPECT_EQ(request["device_id"], "default");
      switches.push_back(request.GetBoolean("on"));
    }
    client.calls.clear();
    return switches;
  }

  // Detaching comes first, as when a window closes, and then the test gives up its reference to
  // the model. Alerts and pending answers in the client can still call back afterwards.
  void DestroyPage() {
    view->Detach();
    view->model.reset();
  }
};

// ---- Lifecycle and navigation ----

TEST_F(AiPage, TakesTheCameraWhileItIsOpen) {
  client.settings["video.ai.beauty.beauty.immersive_mode"] = true;
  client.settings["video.ai.beauty.beauty.enter.tab"] = 3;
  client.Answer(media_devices::kGetCameraFacing, VariantMap{{"is_front_camera", true}});
  Open(R"("not a map")", /*keep_records=*/true);
  EXPECT_EQ(Prop(kPropCameraId), "default");
  EXPECT_EQ(Prop(kPropLiteEngine), false);
  EXPECT_EQ(Prop(kPropImmersive), true);
  EXPECT_EQ(Prop(kPropInitialTab), 3);
  EXPECT_EQ(Prop(kPropMirrorButton)["visible"], true);
  EXPECT_THAT(client.Calls(media_devices::kTakeCamera),
              ElementsAre("velmo::AiSettingsViewModel::ConfigInitalViewModel"));
  EXPECT_THAT(client.Calls(models::red_dots::kAiSettingsPageOpened), SizeIs(1));
  EXPECT_THAT(TakeEvents(), ElementsAre(Event{"e#setting_pmd#all#exposure", {{"state_meet", "1"}}},
                                        Event{"e#beauty_setting#all#exposure", {}}));
  EXPECT_THAT(TakePreviewSwitches(), IsEmpty());

  // Leaving releases the camera, drops the subscriptions and switches the preview off, even though
  // this visit has not switched it on.
  view->Detach();
  EXPECT_THAT(client.Calls(media_devices::kReleaseCamera), ElementsAre("velmo::AiSettingsViewModel::OnViewDetached"));
  EXPECT_THAT(TakePreviewSwitches(), ElementsAre(false));
  EXPECT_THAT(client.Subscriptions(), IsEmpty());
}

// Items 1, 4 and 5 count as video items here and item 3 does not. Opening on a video item starts
// the preview and shows its device; otherwise the property stays at the default camera.
TEST_F(AiPage, OpeningOnAVideoItemStartsTheCamera) {
  for (const auto& [index, is_video_item] : {std::pair(1, true), {3, false}, {4, true}, {5, true}}) {
    SCOPED_TRACE(index);
    client.Answer(models::settings_window::kGetSelectedItem, index);
    Open("null", /*keep_records=*/true);
    EXPECT_EQ(TakePreviewSwitches(), is_video_item ? std::vector{true} : std::vector<bool>{});
    EXPECT_EQ(Prop(kPropCameraId), is_video_item ? "side" : "default");
    view->Detach();
    client.calls.clear();
  }
}

// The client's view binds to the numbers, so this test must not use the named constants.
TEST_F(AiPage, PublishesEachPropertyUnderTheNumberThatTheViewBindsTo) {
  client.settings["video.ai.beauty.beauty.immersive_mode"] = true;
  client.settings["video.ai.beauty.beauty.enter.tab"] = 3;
  client.Answer(media_devices::kGetCameraFacing, VariantMap{{"is_front_camera", true}});
  engine.levels = {{0, 4}};
  engine.SetFilter(12, 6.5);
  pendant = 6;
  Open();
  EXPECT_EQ(Prop(100314), "default");
  EXPECT_EQ(Prop(100318)[0]["enable"], true);
  EXPECT_EQ(Prop(100321)["filter_current_level"], 6.5);
  EXPECT_EQ(Prop(100322)["beauty_current_level"], 4.0);
  EXPECT_EQ(Prop(100323)["pendant_current_type"], 6);
  EXPECT_EQ(Prop(100324)[0]["type"], 5);
  EXPECT_EQ(Prop(100325)["beauty_list"].Size(), 23u);
  EXPECT_EQ(Prop(100327)["is_switch_on"], true);
  EXPECT_EQ(Prop(100328)["is_switch_on"], true);
  EXPECT_EQ(Prop(100329), false);
  EXPECT_EQ(Prop(100331), true);
  EXPECT_EQ(Prop(100333), true);
  EXPECT_EQ(Prop(100334), 3);
  EXPECT_EQ(Prop(100343)["filter_default_click_type"], 12);
  EXPECT_EQ(Prop(100344), Map(R"({"compare_btn_text": "Compare", "restore_to_default_btn_text": "Restore"})"));
  EXPECT_EQ(Prop(100355)["visible"], true);

  // The properties up to this point are there once the page is open, while the next ones get a
  // value by an event or an action.
  client.Fire(beauty_engine::kPerspectiveChanged, 7);
  EXPECT_EQ(Prop(100319)["perspective_type"], 7);
  // Camera state 2 is a refusal, which is what makes the page publish the guide checked below.
  client.Answer(media_devices::kGetCameraAccess, VariantMap{{"camera_state", 2}});
  Act(2);  // Previews face beauty.
  EXPECT_EQ(Prop(100320)["action"], 2);
  Act(26, R"({"immersive": false})");
  EXPECT_EQ(Prop(100333), false);

  // The remaining numbers belong to the lite engine, so a second page is opened with it. Its level
  // comes from an action and not from the stored item levels.
  engine.lite = true;
  Open();
  Act(1, "9");  // Sets the level.
  EXPECT_EQ(Prop(100312), true);
  EXPECT_EQ(Prop(100313), 9);
  EXPECT_EQ(Prop(100329), true);
  EXPECT_EQ(Prop(100330)["beauty_reset_title"], "Reset");
}

// The exit reports need a visit in which the effects page was entered. The second visit here
// consists of attaching and detaching alone and must add nothing to the counts.
TEST_F(AiPage, ReportsEachVisitOnce) {
  Open(R"({"operation_report": 1})");
  Act(kActionEnterEffectsPage);
  Act(kActionSetBeautyType, R"({"beauty_current_type": 0, "is_user_action": true})");
  view->Detach();
  view->Attach();
  view->Detach();
  EXPECT_THAT(client.Calls(models::meeting_settings::kOperationReported), SizeIs(1));
  EXPECT_THAT(client.Calls(beauty_engine::kReportBeautyPanelExit),
              ElementsAre(Map(R"({"is_setting_page": true, "is_none_selected": true})")));
  EXPECT_THAT(client.Calls(beauty_engine::kReportFilterPanelExit), SizeIs(1));
  EXPECT_THAT(client.Calls(pendants::kReportPendantPanelExit), SizeIs(1));

  // Open() has dropped the earlier calls, so the empty list below is about this visit: the lite
  // engine sends no exit report for the beauty panel.
  engine.lite = true;
  Open();
  Act(kActionEnterEffectsPage);
  view->Detach();
  EXPECT_THAT(client.Calls(beauty_engine::kReportBeautyPanelExit), IsEmpty());
}

// Going through 1, 3, 4, 5 and 0 gives on, off, on, on, off. Moving from one video item to another
// requests the preview again without switching it off in between.
TEST_F(AiPage, LeavingTheVideoItemClosesTheCameraUnlessAnotherPageNeedsIt) {
  Open();
  for (const int index : {1, 3, 4, 5, 0}) SelectItem(index);
  EXPECT_THAT(TakePreviewSwitches(), ElementsAre(true, false, true, true, false));

  // Another page with video settings is now open. Leaving the item must not cut off its preview,
  // so no request is expected.
  client.Show(std::make_shared<VideoSettingsViewModelBase>());
  SelectItem(3);
  EXPECT_THAT(TakePreviewSwitches(), IsEmpty());
}

// The two events ask whether the camera and its preview may be closed, and the page answers by
// writing into the request. It objects while a video item is selected, and item 3 between two
// video items shows that the objection ends and returns.
TEST_F(AiPage, RefusesToReleaseTheCameraUntilTheVideoItemIsLeft) {
  Open();
  for (const auto& [index, may_close] : {std::pair(4, false), {3, true}, {1, false}}) {
    SelectItem(index);
    // A fresh request with both flags true is needed in each round, because a refusal is written
    // into it.
    Variant request = Map(R"({"can_close": true, "can_close_camera_preview": true})");
    client.Fire(models::event_bus::kRequestCloseCamera, request);
    client.Fire(models::event_bus::kRequestCloseCameraPreview, request);
    EXPECT_EQ(request["can_close"], may_close) << index;
    EXPECT_EQ(request["can_close_camera_preview"], may_close) << index;
  }
}

// Selecting items concerns the page in the settings window. The pages opened beside it are
// recognised by their parameters or by the action their view sends, and must not have their
// preview switched off by a change of item.
TEST_F(AiPage, PagesOutsideTheSettingsWindowKeepTheirPreviewUntilTheyClose) {
  const struct {
    const char *name, *view_params;
    int own_action;
  } cases[] = {{"in-meeting panel", R"({"beauty_pendant": 1})", kActionPreviewCamera},
               {"join page", "null", kActionReportJoinPageEntry},
               {"quick meeting", "null", kActionReportQuickMeetingEntry}};
  Open();  // The page in the settings window.
  for (const auto& c : cases) {
    SCOPED_TRACE(c.name);
    Open(c.view_params);
    Act(c.own_action);
    SelectItem(4);
    SelectItem(3);
    // Each() also accepts an empty list, so the check rules out "off" requests but does not demand
    // an "on". The "off" has to come when the page itself closes.
    EXPECT_THAT(TakePreviewSwitches(), Each(true));
    view->Detach();
    EXPECT_THAT(TakePreviewSwitches(), ElementsAre(false));
  }
}

// Tab 2 depends on pendant support. Without it, the sequence 1, 3, 2 leaves 3 in the settings;
// once support is reported, the same tab is stored.
TEST_F(AiPage, RemembersTheTabUnlessPendantsAreUnsupported) {
  client.Answer(beauty_engine::kIsPendantSupported, false);
  Open();
  for (const int tab : {1, 3, 2}) view->Act(kActionChangeTab, tab);
  EXPECT_EQ(client.settings["video.ai.beauty.beauty.enter.tab"], 3);
  EXPECT_THAT(client.Calls(models::video_decoration::kBeautyTabChanged), SizeIs(2));
  EXPECT_THAT(TakeEvents(), ElementsAre(Event{"e#meeting_more_frame#exposure_frame#exposure", {{"in_meeting", "0"}}},
                                        Event{"e#headwear_setup_tab#all#exposure",
                                              {{"in_meeting_flag", "0"}, {"headwear_end", "0"}}}));
  client.Answer(beauty_engine::kIsPendantSupported, true);
  view->Act(kActionChangeTab, 2);
  EXPECT_EQ(client.settings["video.ai.beauty.beauty.enter.tab"], 2);
}

// With the lite engine, tab 0 stores the mode although the device lacks support, while tabs 1 and
// 2 do not store it despite support. With the full engine, tab 1 needs no support from the device
// and tab 2 does.
TEST_F(AiPage, ImmersiveModeDependsOnEngineTabAndDevice) {
  const struct {
    bool lite;
    int tab;
    bool device_supports_pendants, stored;
  } cases[] = {{true, 0, false, true},  {true, 1, true, false},   {true, 2, true, false},
               {false, 1, false, true}, {false, 2, false, false}, {false, 2, true, true}};
  const char setting[] = "video.ai.beauty.beauty.immersive_mode";
  for (const auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    client.settings[setting] = false;
    client.Answer(&velmosdk::IDeviceService::IsPendantSupportedInImmersiveMode, c.device_supports_pendants);
    engine.lite = c.lite;
    Open();
    view->Act(kActionSetImmersive, VariantMap{{"immersive", true}, {"type", c.tab}});
    // A refused change must leave both the property and the setting at the false written before
    // the page opened.
    EXPECT_EQ(Prop(kPropImmersive), c.stored);
    EXPECT_EQ(client.settings[setting], c.stored);
  }
}

// Sends a range of action numbers, unknown ones such as -1 included, and then the subscribed
// events, without a payload. A null argument must not be read as "off" or 0, or the stored item
// and filter would be lost.
TEST_F(AiPage, MissingPayloadsChangeNoEffect) {
  engine.levels = {{2, 6}};
  engine.SetFilter(2, 8);
  Open();
  for (int action = -1; action <= 38; ++action) view->Act(action);
  for (const auto& subscription : client.Subscriptions()) {
    if (subscription.model != models::kAuthorization) client.Fire(subscription.model, subscription.event);
  }
  EXPECT_EQ(engine.levels, (FakeBeautyEngine::Levels{{2, 6}}));
  EXPECT_EQ(engine.filter, FakeBeautyEngine::Filter(2, 8));
}

// ---- The camera ----

TEST_F(AiPage, RestartsThePreviewOnlyIfTheShownCameraIsAffected) {
  const struct {
    const char *shown, *changed;
    bool added, restarts;
  } cases[] = {{"a", "b", true, false}, {"", "b", true, true}, {"a", "a", false, true}, {"a", "b", false, false}};
  Open();
  for (const auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    client.Fire(media_devices::kDefaultCameraChanged, VariantMap{{"device_id", c.shown}});
    client.Fire(media_devices::kCameraListChanged, VariantMap{{"add", c.added}, {"device_id", c.changed}});
    EXPECT_EQ(TakePreviewSwitches().size(), c.restarts ? 1u : 0u);
    EXPECT_EQ(Prop(kPropCameraId), c.restarts ? "side" : c.shown);
  }
  // These events change which device is shown but must not switch the preview. The source change
  // goes back to the default camera, the preview change looks up the preview device again, and
  // without a preview_device_id the default camera is used.
  client.Fire(models::in_meeting_video::kVideoSourceChanged);
  EXPECT_EQ(Prop(kPropCameraId), "default");
  client.Fire(camera_preview::kPreviewChanged);
  EXPECT_EQ(Prop(kPropCameraId), "side");
  client.Answer(camera_preview::kGetPreviewCameras, Map(R"({"device_id": "default"})"));
  client.Fire(camera_preview::kPreviewChanged);
  EXPECT_EQ(Prop(kPropCameraId), "default");
  EXPECT_THAT(TakePreviewSwitches(), IsEmpty());
}

// Once the video item has been left, events about cameras or perspective must not turn the camera
// back on by themselves. Three things may do so: selecting the item, the preview action and a new
// visit.
TEST_F(AiPage, PreviewStaysOffAfterLeavingTheVideoItemUntilItIsAskedFor) {
  const std::pair<const char*, std::function<void()>> requests[] = {
      {"video item", [this] { SelectItem(1); }},
      {"action", [this] { Act(kActionPreviewCamera); }},
      {"next visit",
       [this] {
         view->Detach();
         view->Attach();
       }},
  };
  Open();
  for (const auto& [name, ask_for_preview] : requests) {
    SCOPED_TRACE(name);
    SelectItem(1);
    SelectItem(3);
    TakePreviewSwitches();
    // These events would restart a running preview. The shown camera is still kept up to date, as
    // the "side" below proves, but without a request to the device.
    client.Fire(media_devices::kCameraListChanged, VariantMap{{"add", false}, {"device_id", "side"}});
    client.Fire(beauty_engine::kPerspectiveChanged, 7);
    client.Fire(media_devices::kDefaultCameraChanged, VariantMap{{"device_id", ""}});
    client.Fire(media_devices::kCameraListChanged, VariantMap{{"add", true}, {"device_id", "side"}});
    EXPECT_THAT(TakePreviewSwitches(), IsEmpty());
    EXPECT_EQ(Prop(kPropCameraId), "side");

    ask_for_preview();
    // Drops the requests made by asking for the preview, so that the next check is about the event
    // alone: the preview has to follow changes again.
    TakePreviewSwitches();
    client.Fire(beauty_engine::kPerspectiveChanged, 7);
    EXPECT_THAT(TakePreviewSwitches(), ElementsAre(true));
  }
}

// Leaving the item does not end a preview that the meeting or an open in-meeting panel still
// needs. The page then has to go on restarting it when the camera changes, and stop as soon as
// that need is gone.
TEST_F(AiPage, PreviewThatIsStillNeededFollowsTheCameraAfterLeavingTheVideoItem) {
  Open();
  for (const bool second_page : {false, true}) {
    SCOPED_TRACE(second_page ? "the in-meeting panel needs it" : "the meeting needs it");
    client.Answer(models::in_meeting_video::kKeepsCameraPreviewOn, !second_page);
    if (second_page) Open(R"({"beauty_pendant": 1})");
    SelectItem(1);
    TakePreviewSwitches();
    SelectItem(3);
    ASSERT_THAT(TakePreviewSwitches(), IsEmpty());
    client.Fire(media_devices::kCameraListChanged, VariantMap{{"add", false}, {"device_id", "side"}});
    // Contains() leaves open how many requests there are, since two pages are attached in the
    // second round.
    EXPECT_THAT(TakePreviewSwitches(), Contains(true));

    // Ends the need in both rounds: the meeting no longer keeps the preview, and the panel, if
    // open, is closed. The requests from closing are dropped before the last event is tried.
    client.Answer(models::in_meeting_video::kKeepsCameraPreviewOn, false);
    if (second_page) view->Detach();
    TakePreviewSwitches();
    client.Fire(beauty_engine::kPerspectiveChanged, 7);
    EXPECT_THAT(TakePreviewSwitches(), IsEmpty());
  }
}

// The button depends on the current camera, so it is worked out again after each of the three
// events. Trying front before back shows that it disappears as well as appears.
TEST_F(AiPage, MirrorButtonIsShownOnlyForAFrontCamera) {
  const std::function<void()> changes[] = {
      [this] {
        client.Fire(media_devices::kDefaultCameraChanged, VariantMap{{"device_id", "side"}});
      },
      [this] { client.Fire(models::in_meeting_video::kVideoSourceChanged); },
      [this] { client.Fire(camera_preview::kPreviewChanged); },
  };
  Open();
  for (const auto& change : changes) {
    for (const bool front : {true, false}) {
      client.Answer(media_devices::kGetCameraFacing, VariantMap{{"is_front_camera", front}});
      change();
      EXPECT_EQ(Prop(kPropMirrorButton)["visible"], front) << &change - changes;
    }
  }
}

// The direction becomes known during the request to take the camera. The page therefore has to ask
// for it after taking the camera, or the button would stay hidden.
TEST_F(AiPage, MirrorButtonAppearsIfOnlyTakingTheCameraTellsWhichWayItFaces) {
  client.Answer(media_devices::kTakeCamera, [this](const Variant*, Variant*) {
    client.Answer(media_devices::kGetCameraFacing, VariantMap{{"is_front_camera", true}});
    return true;
  });
  Open();
  EXPECT_EQ(Prop(kPropMirrorButton)["visible"], true);
}

// Perspective 101 is never drawn mirrored here, whatever the setting; 7 with mirroring on is. The
// user's choice in mirror_on must stay untouched, so that it applies again under another
// perspective.
TEST_F(AiPage, OnePerspectiveTurnsMirroringOff) {
  const struct {
    bool mirror;
    int perspective;
    bool drawn_mirrored;
    const char* camera;
  } cases[] = {{false, 101, false, "side"}, {true, 101, false, "default"}, {true, 7, true, "side"}};
  Open();
  for (const auto& c : cases) {
    // Stores a property with mirror_on alone. The page has to keep that value and add the other
    // two keys when the perspective arrives.
    view->model->SetPropValue(kPropRenderMirror, VariantMap{{"mirror_on", c.mirror}});
    client.Fire(beauty_engine::kPerspectiveChanged, c.perspective);
    EXPECT_EQ(Prop(kPropRenderMirror), VariantMap({{"mirror_on", c.mirror},
                                                   {"perspective_type", c.perspective},
                                                   {"render_mirror_with_perspective", c.drawn_mirrored}}));
    EXPECT_EQ(Prop(kPropCameraId), c.camera);
  }
}

// If the page is not allowed, a toast explains it and the tab event is still sent. The menu item
// of type 5 leads to the same place but reports a click first, and type 3 does not navigate.
TEST_F(AiPage, OpensTheBlurPageIfAllowed) {
  client.Answer(camera_preview::kGetBlurTask, VariantMap{{"task_id", "7"}});
  client.Answer(models::in_meeting::kGetReportProperties, VariantMap{{"role", "host"}});
  const Event tab = {"ai_setting_background_blur_tab", {{"role", "host"}}};
  Open();
  Act(kActionOpenBackgroundBlur);
  EXPECT_THAT(Toasts(), ElementsAre("No blur now"));
  EXPECT_THAT(TakeEvents(), ElementsAre(tab));

  client.Answer(camera_preview::kIsBlurPageAllowed, true);
  Act(kActionMenuItemClicked, R"({"type": 5})");
  Act(kActionMenuItemClicked, R"({"type": 3})");
  ASSERT_THAT(client.Calls("UIViewModel::Navigate"), SizeIs(1));
  EXPECT_EQ(client.Last("UIViewModel::Navigate")["page"], "velmo://page/inmeeting/setting/backgroundblur");
  // The spelling of this value belongs to the expected parameter and has to match the page's code
  // exactly.
  EXPECT_EQ(client.Last("UIViewModel::Navigate")["navigation"], "navgitaion_inmeeting");
  // The blur task supplied only an id, so task_name is reported as an empty string and not left
  // out.
  const Properties click = {
      {"click_from", "4"}, {"inmeeting", "0"}, {"is_hot_icon", "0"}, {"task_id", "7"}, {"task_name", ""}};
  EXPECT_THAT(TakeEvents(), ElementsAre(Event{"virtual_background_click", click}, tab));
  EXPECT_THAT(TakePreviewSwitches(), ElementsAre(true));
}

// Goes through three states of camera access. State 2 is refused and shows a guide with the
// Windows settings page for the webcam, state 1 opens the page at once, and state 0 waits for an
// answer.
TEST_F(AiPage, FaceBeautyPageNeedsCameraAccess) {
  Open();
  client.Answer(media_devices::kGetCameraAccess, VariantMap{{"camera_state", 2}});
  Act(kActionPreviewFaceBeauty);
  EXPECT_EQ(Prop(kPropCameraGuide)["confirm_command"], "ms-settings:privacy-webcam");
  EXPECT_EQ(Prop(kPropCameraGuide)["action"], 2);
  EXPECT_THAT(TakeEvents(), ElementsAre(Event{"ai_setting_face_beauty_tab", {{"is_support", "support"}}}));

  client.Answer(media_devices::kGetCameraAccess, VariantMap{{"camera_state", 1}});
  Act(kActionMenuItemClicked, R"({"type": 2})");
  EXPECT_EQ(client.Last("Navigator::Push")["parameters"], Map(R"({"beauty_pendant": 1})"));

  client.Answer(media_devices::kGetCameraAccess, VariantMap{{"camera_state", 0}});
  Act(kActionPreviewFaceBeauty);
  // The answer arrives after the page has been destroyed, so the window must still hold just the
  // one page opened under state 1.
  DestroyPage();
  client.Fire(media_devices::kCameraAccessAnswered, true);
  EXPECT_THAT(client.Pages(framework::PageStack::kWindow), ElementsAre("velmo://page/inmeeting/setting/facebeauty"));
}

// Asks twice in each round while the answer is outstanding. If the visit has ended, the answer
// opens nothing; otherwise two requests must open one page, and those from the closed visit must
// not add to it.
TEST_F(AiPage, LateCameraAccessOpensTheFaceBeautyPageOnceAndOnlyDuringTheVisit) {
  client.Answer(media_devices::kGetCameraAccess, VariantMap{{"camera_state", 0}});
  Open();
  for (const bool closed : {true, false}) {
    Act(kActionPreviewFaceBeauty);
    Act(kActionPreviewFaceBeauty);
    if (closed) view->Detach();
    client.Fire(media_devices::kCameraAccessAnswered, true);
    EXPECT_THAT(client.Calls("Navigator::Push"), SizeIs(closed ? 0 : 1));
    if (closed) view->Attach();
  }
}

// The same page object is shown again later, so what belonged to the earlier visit has to be gone:
// the camera guide, an answer still on its way, and the mark that the view is hidden.
TEST_F(AiPage, CameraPromptAndHiddenStateEndWithTheVisit) {
  const struct {
    const char* name;
    int access;
    bool answered_later;
  } cases[] = {{"refused before", 2, false}, {"refused after the visit", 0, true}};
  Open();
  for (const auto& c : cases) {
    SCOPED_TRACE(c.name);
    client.Answer(media_devices::kGetCameraAccess, VariantMap{{"camera_state", c.access}});
    Act(kActionPreviewFaceBeauty);
    EXPECT_EQ(Prop(kPropCameraGuide).IsNull(), c.answered_later);
    Act(kActionSetViewVisible, R"({"is_visible": false})");
    view->Detach();
    if (c.answered_later) client.Fire(media_devices::kCameraAccessAnswered, false);

    // Shows the existing model in a new view. Creating another page would hide state that was left
    // behind.
    view = &client.Show(view->model);
    EXPECT_TRUE(Prop(kPropCameraGuide).IsNull());
    client.calls.clear();
    // A hidden view shows no toast for this failure, so the toast proves that the new visit starts
    // out visible.
    client.Fire(pendants::kResourceDownloadFailed);
    EXPECT_THAT(Toasts(), ElementsAre("Pendant failed"));
  }
}

// An unsupported system and a slow device get different alerts and exposure events. Only the
// device alert leads on to a help page when it is confirmed.
TEST_F(AiPage, ExplainsWhyFaceBeautyIsUnsupported) {
  Open();
  auto refuse = [&](const char* reason) -> const platform_test::Alert& {
    client.Answer(beauty_engine::kIsBeautySupported, [reason](const Variant* request, Variant* result) {
      // The reason travels back in the request, while the result carries just the false. An empty
      // reason stands for the device case.
      Writable(request)->Set("unsupportdesc", reason);
      *result = false;
      return true;
    });
    Act(kActionPreviewFaceBeauty);
    // Returns a reference into the client's alerts, so a caller has to finish with it before the
    // next refusal adds another one.
    return client.alerts.back();
  };
  const auto& old_system = refuse("SystemVersionUnsupported");
  EXPECT_EQ(old_system.settings["SetContent"], "System too old");
  EXPECT_EQ(old_system.settings["SetPositiveColor"], "006FFF");
  old_system.Press(Page::kPositive);
  EXPECT_THAT(TakeEvents(), ElementsAre(Event{"inmeeting_null_null_system_null_null_exp", {{"function_name", "5"}}},
                                        Event{"ai_setting_face_beauty_tab", {{"is_support", "not support"}}}));

  refuse("").Press(Page::kNegative);
  EXPECT_EQ(client.alerts.back().settings["SetContent"], "Device too slow");
  // Declining adds no event: only the exposure and the tab are reported. The click event and the
  // help page follow when the next alert is confirmed.
  EXPECT_THAT(TakeEventNames(), ElementsAre("inmeeting_null_null_device_null_null_exp", "ai_setting_face_beauty_tab"));
  refuse("").Press(Page::kPositive);
  EXPECT_EQ(TakeEventNames().back(), "inmeeting_null_null_device_null_null_click");
  EXPECT_THAT(client.Last("Navigator::PushWithInstanceId")["parameters"].GetString("url"),
              HasSubstr("/support-question-detail/131/index.html"));

  // Confirming after the page has gone must not open a second help page. The record also shows
  // that camera access was not requested during the whole test, since missing support ends the
  // action before that.
  const auto& late = refuse("");
  DestroyPage();
  late.Press(Page::kPositive);
  EXPECT_THAT(client.Pages(framework::PageStack::kWindow), SizeIs(1));
  EXPECT_THAT(client.Calls(media_devices::kGetCameraAccess), IsEmpty());
}

// ---- Pendants ----

TEST_F(AiPage, ChoosesAPendant) {
  client.Answer(pendants::kGetPendantName, "hat");
  Open();
  EXPECT_THAT(InUse("pendant_list"), ElementsAre(0));
  // The level is set after the opening, so facebeauty_enable "1" in the click event has to come
  // from the engine at the time of the click.
  engine.levels = {{0, 4}};
  Act(kActionSetPendantType,
      R"({"pendant_current_type": 6, "pendant_current_biz_type": 2, "show_tips": true, "is_user_action": true})");
  const Variant no_refresh = VariantMap{{"need_update_beauty_items", false}};
  EXPECT_THAT(
      client.Calls(pendants::kSelectPendant),
      ElementsAre(Map(R"({"biz_type": 2, "type": 6, "pendant_enable": true, "need_update_beauty_items": false})")));
  EXPECT_THAT(client.Calls(beauty_engine::kSyncSwitch), ElementsAre(no_refresh));
  EXPECT_EQ(Prop(kPropPendant), Map(R"({"pendant_current_type": 6})"));
  EXPECT_THAT(InUse("pendant_list"), ElementsAre(6));
  const Properties click = {
      {"in_meeting", "0"}, {"video_opened", "0"}, {"headware", "hat"}, {"facebeauty_enable", "1"}, {"result", "1"}};
  EXPECT_THAT(
      TakeEvents(),
      ElementsAre(Event{"meetingpage_more_facebeauty_headweartab_headwearfunction_null_click", click},
                  Event{"meetingpage_more_facebeauty_headweartab_headweartips_null_explore", {{"in_meeting", "0"}}},
                  Event{"e#beauty_setting#select_headdress_scene#click",
                        {{"in_meeting", "0"}, {"headdress_name", "hat"}, {"headdress_id", "6"}}}));

  // Taking the pendant off is reported like a choice, but the two events spell the name
  // differently, "none" and "None". Both choices together give one operation report when the page
  // is left.
  Act(kActionSetPendantType, R"({"pendant_current_type": 0, "is_user_action": true})");
  auto events = TakeEvents();
  EXPECT_EQ(events.at(0).properties["headware"], "none");
  EXPECT_EQ(events.at(1).properties["headdress_name"], "None");
  view->Detach();
  EXPECT_THAT(client.Calls(models::meeting_settings::kOperationReported), SizeIs(1));
}

// A pendant that was only being previewed and still waits for payment must not stay on, so opening
// the page changes type 5 to 0 in the model.
TEST_F(AiPage, TakesOffAnUnpaidPendantWhenItOpens) {
  pendant = 5;
  client.Answer(pendants::kGetWaitPayState, VariantMap{{"wait_pay_vip_pendant_in_preview", true}});
  Open();
  EXPECT_EQ(pendant, 0);
}

// The fake state uses the pendant's type as its progress, which ties an entry to its pendant: type
// 6 must show 6.
TEST_F(AiPage, ShowsPendantDownloads) {
  client.Answer(pendants::kGetDownloadState, [](const Variant* entry, Variant* state) {
    *state = VariantMap{{"download_needed", true}, {"downloading", true}, {"download_progress", (*entry)["type"]}};
    return true;
  });
  Open();
  EXPECT_EQ(Prop(kPropPendantDownloads).Size(), 2u);
  // After an event for one pendant, the property holds just that entry and not the two from the
  // opening. The view receives a change, not a new list.
  client.Fire(pendants::kDownloadInfoChanged, 6);
  EXPECT_EQ(Prop(kPropPendantDownloads),
            Map(R"([{"type": 6, "download_needed": true, "downloading": true, "download_progress": 6}])"));

  client.Fire(pendants::kResourceDownloadFailed);
  // Without is_visible the view counts as hidden. The second failed pendant then gives no toast,
  // whereas the failed model is still announced.
  Act(kActionSetViewVisible, "{}");
  client.Fire(pendants::kResourceDownloadFailed);
  client.Fire(pendants::kModelDownloadFailed);
  EXPECT_THAT(Toasts(), ElementsAre("Pendant failed", "Model failed"));
}

// Two requests in a row must lead to a single alert. Of the buttons "No" and "Later", the latter
// ends up as the negative text. Confirming opens the pay page and leaves the pendant on.
TEST_F(AiPage, PayGuideLeadsToThePayPage) {
  client.Answer(models::pay_page::kGetPayPage, VariantMap{{"url", "https://pay.test/#/plans"}});
  pendant = 5;
  Open();
  Act(kActionShowPayGuide);
  Act(kActionShowPayGuide);
  ASSERT_THAT(client.alerts, SizeIs(1));
  EXPECT_TRUE(client.alerts[0].shown);
  EXPECT_EQ(client.alerts[0].settings, Map(R"({"SetTitle": "Go pro", "SetContent": "Paid", "SetContentColor": "FF0000",
                                               "SetPositiveText": "Buy", "SetNegativeText": "Later"})"));
  client.alerts[0].Press(Page::kPositive);
  // The id is appended after the fragment, so "#/plans" becomes "#/plans?mid=" followed by the id.
  ExpectPayWindow("https://pay.test/#/plans?mid=" + VideoBeautyUtil::GetMid(), "PayRelation_id");
  EXPECT_THAT(client.Calls(pendants::kPayGuide), ElementsAre(true, false));
  EXPECT_THAT(TakeEvents(), ElementsAre(Event{"guide_shown", {{"from", "pendant"}}}));
  EXPECT_EQ(pendant, 5);

  // Without a URL no second window opens, yet the guide makes its two model calls as before, which
  // brings their number from two to four.
  client.Answer(models::pay_page::kGetPayPage, VariantMap{});
  Act(kActionShowPayGuide);
  client.alerts.at(1).Press(Page::kPositive);
  EXPECT_THAT(client.Pages(framework::PageStack::kWindow), SizeIs(1));
  EXPECT_THAT(client.Calls(pendants::kPayGuide), SizeIs(4));
}

// Closing the alert counts as declining and takes the pendant off. The event's params are a number
// instead of a map, and the event is then reported with empty properties.
TEST_F(AiPage, DecliningThePayGuideTakesThePendantOff) {
  client.Answer(pendants::kPayGuide, VariantMap{});
  client.Answer(models::upgrade_guide::kGetPopupResult, Map(R"({"event": {"name": "declined", "params": 1}})"));
  pendant = 5;
  Open();
  Act(kActionShowPayGuide);
  client.alerts.at(0).Press(Page::kClose);
  EXPECT_EQ(pendant, 0);
  EXPECT_THAT(TakeEvents(), ElementsAre(Event{"declined", {}}));

  pendant = 5;
  Act(kActionShowPayGuide);
  // Here the page has gone before the alert is closed, so the pendant must stay as it is. The
  // removal in the first part is not counted as an operation of the user either.
  DestroyPage();
  client.alerts.at(1).Press(Page::kClose);
  EXPECT_EQ(pendant, 5);
  EXPECT_THAT(client.Calls(models::meeting_settings::kOperationReported), IsEmpty());
}

// A button counts only if it has a text. The second case lists two buttons without one, so the
// alert needs the close button to be dismissible; a single "No" is enough to do without it.
TEST_F(AiPage, PayGuideHasACloseButtonOnlyIfItHasNoOtherButton) {
  const std::pair<std::string, bool> cases[] = {
      {"[]", true}, {R"([{"type": 1}, {"type": 2, "text": ""}])", true}, {R"([{"type": 2, "text": "No"}])", false}};
  for (const auto& [buttons, has_close_button] : cases) {
    client.Answer(pendants::kPayGuide, VariantMap{{"button_list", Map(buttons)}});
    Open();
    Act(kActionShowPayGuide);
    EXPECT_EQ(client.alerts.back().settings.GetBoolean("SetShowCloseBtn"), has_close_button) << buttons;
  }
}

// Result 0 is no failure and leaves the alert open, so the next request adds none. Result 1 closes
// it, and the page has to notice this, or the last request would be ignored as a repetition.
TEST_F(AiPage, PayGuideOpensAgainAfterAFailedLoginClosedIt) {
  Open();
  for (const int code : {0, 1}) {
    Act(kActionShowPayGuide);
    client.Answer(models::authorization::kGetAuthResult, VariantMap{{"auth_result", code}});
    client.Fire(models::authorization::kAuthFailed, VariantMap{{"need_show_alert", false}});
    ASSERT_THAT(client.alerts, SizeIs(1));
    EXPECT_EQ(client.alerts[0].closed, code != 0);
  }
  Act(kActionShowPayGuide);
  EXPECT_THAT(client.alerts, SizeIs(2));
}

// The first event comes before the guide was asked to close the settings and must be ignored.
// After that, only the integer 1 counts: neither 0 nor the boolean true closes the page.
TEST_F(AiPage, UpgradeGuideClosesTheSettingsOnlyIfThePayGuideAskedForIt) {
  Open();
  client.Fire(models::upgrade_guide::kGuideClosed, 1);
  Act(kActionShowPayGuide, R"({"close_setting_view": true})");
  client.Fire(models::upgrade_guide::kGuideClosed, 0);
  client.Fire(models::upgrade_guide::kGuideClosed, true);
  EXPECT_THAT(client.Calls("Navigator::PopOther"), IsEmpty());
  client.Fire(models::upgrade_guide::kGuideClosed, 1);
  EXPECT_EQ(client.Last("Navigator::PopOther")["page"], "velmo://page/setting");
}

// ---- Actions that only report or forward ----

TEST_F(AiPage, ReportsActionsOfTheView) {
  const struct {
    int action;
    const char* arguments;
    std::vector<Event> events;
  } cases[] = {
      {20,
       R"({"beauty_current_type": 8, "beauty_current_level": -2.5})",
       {{"facebeauty_feature_setting", {{"in_meeting", "0"}, {"level", "-3"}, {"facebeauty_name", "item7"}}},
        {"e#beauty_setting#beaty_level#click",
         {{"in_meeting", "0"}, {"beauty_name", "item7"}, {"beauty_level", "-2.500000"}}}}},
      {21,
       R"({"filter_current_type": 0, "filter_current_level": 0.5})",
       {{"facefilter_feature_setting", {{"in_meeting", "0"}, {"level", "1"}, {"filter_name", "None"}}},
        {"e#beauty_setting#filter_level#click",
         {{"in_meeting", "0"}, {"filter_name", "None"}, {"filter_level", "0.500000"}}}}},
      {22,
       R"({"type": 2, "is_enable": false})",
       {{"e#join_meeting#open_beauty#click", {{"is_enable", "0"}}},
        {"joinpage_null_null_facebeautyon_null_null_click", {{"is_enable", "0"}}}}},
      {22, R"({"type": 5})", {{"meetingpre_enterpage_null_openvideo_background_null_click", {{"item_type", "1"}}}}},
      {22, R"({"type": 4})", {}},
      {23,
       R"({"type": 3})",
       {{"quickmeetingsetting_null_null_facebeautysetting_null_null_click", {}},
        {"meetingpre_quick_null_openvideo_background_null_click", {{"item_type", "2"}}}}},
      {14, "null", {{"meetingpage_more_facebeauty_headweartab_headweartips_null_explore", {{"in_meeting", "0"}}}}},
      {27, "null", {{"meetingpage_more_facebeauty_headweartab_null_null_click", {}}}},
      {24, R"({"pause": true})", {{"setting_null_null_backgroundandbeauty_videoscreen_compare_click", {}}}},
      {37, R"({"page": 2})", {}},
      {99, R"({"statistics_report_id": "own_event"})", {{"own_event", {}}}},
  };
  Open();
  for (const auto& c : cases) {
    Act(c.action, c.arguments);
    EXPECT_EQ(TakeEvents(), c.events) << c.action << " " << c.arguments;
  }
  // These two actions hand their arguments on to the models unchanged, besides what they report.
  EXPECT_THAT(client.Calls(beauty_engine::kPauseForCompare), ElementsAre(Map(R"({"pause": true})")));
  EXPECT_THAT(client.Calls(pendants::kRequestNextPage), ElementsAre(Map(R"({"page": 2})")));
}

}  // namespace
}  // namespace velmo
