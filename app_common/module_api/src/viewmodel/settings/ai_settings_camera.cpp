/*
 * Decides which camera the settings page previews and whether the picture is mirrored, and opens
 * the face beauty and blur pages. View actions and device events end in PublishCamera(), which
 * sets the camera property and refreshes the mirror button. Some paths also switch the camera on,
 * others just update what is shown, depending on whether the user has left the video item. Face
 * beauty needs engine support and then camera access, and a refusal leads to an alert or a guide.
 * Blur asks only whether its page is allowed.
 */
#include <memory>
#include <string>
#include <utility>

#include "framework/models/beauty_engine.h"
#include "framework/models/camera_preview.h"
#include "framework/models/media_devices.h"
#include "framework/navigator.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/foundation/while_alive.h"
#include "module_api/utils/in_meeting/device_access.h"
#include "module_api/utils/web/open_web_page.h"
#include "module_api/viewmodel/settings/ai_settings_view_model.h"
#include "utils/media/video/unsupported_video_help.h"
#include "utils/web/pay_window.h"
#include "viewmodel/settings/ai_settings_common.h"

namespace velmo {
namespace {

namespace camera_preview = models::camera_preview;
namespace media_devices = models::media_devices;
using namespace ai_settings;
using namespace velmo_common::utils;
using framework::UIViewModel;

constexpr int kMirrorOn = 0xFE039B68_id;
constexpr int kMirrorOff = 0xA3EB6D85_id;
constexpr int kBlurNotAllowed = 0x264CCBDF_id;
constexpr int kGuideTitle = 0x89FEF359_id;
constexpr int kGuideText = 0x337B70B4_id;
constexpr int kGuideConfirm = 0x26C9CFC3_id;
constexpr int kGuideCancel = 0x891AA327_id;
constexpr int kBeautyUnsupported = 0x11EA93E3_id;
constexpr int kSystemTooOld = 0x89633C96_id;
constexpr int kAcknowledge = 0x7FCDC2D1_id;
constexpr int kDeviceUnsupported = 0x32F8FA5F_id;
constexpr int kLearnMore = 0xC0DA71C2_id;

// In this perspective a mirrored preview is drawn unmirrored and shows the default camera.
constexpr int kUnmirroredPerspective = 101;

// Identifies face beauty in the reports about unsupported features.
constexpr int kFaceBeautyFunction = 5;

constexpr int kNavigatePush = 1;
constexpr framework::RouterAnimationType kBlurPageAnimation{1};
constexpr framework::RouterAnimationStyle kBlurPageAnimationStyle{1};

constexpr char kTitleColor[] = "000000";
constexpr char kTextColor[] = "4E5461";
constexpr char kAccentColor[] = "006FFF";
constexpr int kTitleFontSize = 20;
constexpr int kTextFontSize = 16;

// Takes and returns the builder by value, so that both alerts of ShowAlertForUnsupported() can be
// wrapped in it and share one look.
UIViewModel::AlertBuilder WithUnsupportedStyle(UIViewModel::AlertBuilder alert) {
  alert.SetTitleColor(kTitleColor).SetTitleBold(true).SetTitleFontSize(kTitleFontSize);
  alert.SetContentColor(kTextColor).SetContentFontSize(kTextFontSize).setAlignment(0);
  alert.SetPositiveColor(kAccentColor).SetButtonFontSize(kTextFontSize);
  return alert;
}

void OpenUnsupportedDeviceHelp(std::shared_ptr<const framework::Context> context, bool with_params) {
  const std::string url = video::GetUnsupportedDeviceHelpUrl();
  const Variant parameters = VariantMap{{"url", url}};
  NavigateParams options;
  // The instance id and the parameters go together: a caller gets both or neither. The URL itself
  // is passed in either case.
  if (with_params) options.instance_id = web::kDefaultInstanceId;
  OpenWebPage(url, std::move(context), /*inside=*/true, with_params ? &parameters : nullptr, std::move(options));
}

void ReportBlurClick() {
  // Read at the time of the click, so that the report names the blur task that is current then.
  const Variant task = ReadModelMap(camera_preview::kGetBlurTask);
  analytics::LogEventWithProperties("virtual_background_click", {{"click_from", "4"},
                                                                 {"inmeeting", InMeetingFlag()},
                                                                 {"is_hot_icon", "0"},
                                                                 {"task_id", task.GetString("task_id")},
                                                                 {"task_name", task.GetString("task_name")}});
  VELMO_LOG(Trace) << "LogEventWithProperties virtual_background_click";
}

}  // namespace

// ---- The preview ----

void AiSettingsViewModel::ConfigInitalCamera() {
  // Publishes the current camera without switching the preview on, unlike StartPreview().
  const Variant camera = ReadModelMap(media_devices::kGetCurrentCamera);
  PublishCamera(camera["device_id"]);
}

void AiSettingsViewModel::HandlePreviewCamera(const Variant*) {
  // From now on device events restart the preview without asking IsPreviewNeeded().
  has_left_video_item_ = false;
  StartPreview();
}

void AiSettingsViewModel::StartPreview() {
  // One answer serves both steps below, so the camera that is switched on and the one that is
  // shown come from the same state.
  const Variant cameras = ReadModelMap(camera_preview::kGetPreviewCameras);
  CallModel(media_devices::kSwitchCameraPreview,
            VariantMap{{"device_id", cameras.GetString("device_id")}, {"on", true}});
  ShowPreviewCamera(cameras);
}

void AiSettingsViewModel::RestartPreviewIfWanted() {
  // While the user is still on the video item, the preview restarts in any case. After that it
  // restarts only if something still needs it. Otherwise just the shown id is updated, so that the
  // camera is not turned on for nobody.
  if (!has_left_video_item_ || IsPreviewNeeded()) {
    StartPreview();
  } else {
    UpdatePreviewCamera();
  }
}

void AiSettingsViewModel::UpdatePreviewCamera() { ShowPreviewCamera(ReadModelMap(camera_preview::kGetPreviewCameras)); }

void AiSettingsViewModel::ShowPreviewCamera(const Variant& cameras) {
  std::string id = cameras.GetString("preview_device_id");
  // The default camera is shown if there is no preview device, or if mirroring is on in the
  // unmirrored perspective. With default A and preview B, mirroring on and perspective 101 give A,
  // while another perspective gives B.
  if (id.empty() || (IsPropRenderMirrorOn() && perspective_type_ == kUnmirroredPerspective)) {
    id = cameras.GetString("device_id");
  }
  VELMO_LOG(Trace) << "default_camera " << cameras.GetCStr("device_id", "nullptr") << " preview " << id;
  PublishCamera(std::move(id));
}

void AiSettingsViewModel::PublishCamera(Variant device_id) {
  SetPropValue(kPropCameraId, std::move(device_id));
  // Whether the button is visible depends on the camera, so each change of camera has to refresh
  // it.
  UpdateUIMirrorButtonInfo();
}

void AiSettingsViewModel::OnEventCameraAdd(const Variant* change) {
  if (!change) return;
  const Variant* shown = GetPropValue(kPropCameraId);
  const std::string shown_id = shown ? shown->AsStr() : "";
  // A new camera matters only if none is shown, and a removed one only if it is the one shown.
  // While A is shown, adding B changes nothing, but removing A restarts the preview.
  const bool affected = change->GetBoolean("add") ? shown_id.empty() : change->GetString("device_id") == shown_id;
  if (affected) RestartPreviewIfWanted();
}

void AiSettingsViewModel::OnEventCameraDefaultDeviceChanged(const Variant* camera) {
  // Takes the id from the event itself and does not switch the preview on.
  if (camera) PublishCamera(camera->GetString("device_id"));
}

// The event's data is not used. The current camera is read again instead.
void AiSettingsViewModel::OnEventVideoSourceChanged(const Variant*) { ConfigInitalCamera(); }
// Updates the shown camera without switching it on, even if the preview is needed.
void AiSettingsViewModel::OnEventCameraPreviewUpdate(const Variant*) { UpdatePreviewCamera(); }

// ---- Mirroring ----

void AiSettingsViewModel::OnEventPerspectiveChanged(const Variant* perspective) {
  if (!perspective) return;
  VELMO_LOG(Trace) << "perspective = " << perspective->AsInt32();
  // Must be stored before the preview restarts, because ShowPreviewCamera() uses it to choose the
  // camera.
  perspective_type_ = static_cast<MediaPerspective::SwitchTabType>(perspective->AsInt32());
  // Passes the mirror setting through unchanged, so that a new perspective affects just the way
  // the picture is drawn.
  UpdateRenderMirrorProp(IsPropRenderMirrorOn(), perspective_type_);
  RestartPreviewIfWanted();
}

bool AiSettingsViewModel::IsPropRenderMirrorOn() {
  const Variant* mirror = GetPropValue(kPropRenderMirror);
  // A property that has not been set yet counts as off. This reads the setting and not whether the
  // picture is drawn mirrored, which can differ.
  return mirror && mirror->GetBoolean("mirror_on");
}

void AiSettingsViewModel::UpdateRenderMirrorProp(bool mirror_on, MediaPerspective::SwitchTabType perspective) {
  // With mirroring on, perspective 101 gives false and any other gives true. The setting is
  // published next to the result, so it is still on when the user leaves perspective 101.
  const bool drawn_mirrored = mirror_on && perspective != kUnmirroredPerspective;
  VELMO_LOG(Trace) << "mirror_on: " << mirror_on << " perspective: " << perspective << "m_p: " << drawn_mirrored;
  SetPropValue(kPropRenderMirror, VariantMap{{"mirror_on", mirror_on},
                                             {"perspective_type", perspective},
                                             {"render_mirror_with_perspective", drawn_mirrored}});
}

void AiSettingsViewModel::UpdateUIMirrorButtonInfo() {
  // The button is offered for a front camera only. Both captions are sent each time, so the view
  // can swap them by itself.
  const bool front_camera = AskModelMap(media_devices::kGetCameraFacing).GetBoolean("is_front_camera");
  SetPropValue(kPropMirrorButton, VariantMap{{"mirror_open_btn", GetLocalizedString(kMirrorOn)},
                                             {"mirror_close_btn", GetLocalizedString(kMirrorOff)},
                                             {"visible", front_camera}});
}

// ---- Entries to other pages ----

void AiSettingsViewModel::HandlePreviewFaceBeauty(const Variant*) {
  Variant request(VariantType::kMap);  // The engine writes its reason for a refusal into this.
  const bool supported = ReadModelAnswer<bool>(models::beauty_engine::kIsBeautySupported, false, request);
  if (supported) {
    // Each click while the system asks for permission gets its own answer, but only the first one counts.
    awaits_camera_access_ = true;
    auto granted = [this] {
      VELMO_LOG(Trace) << "camera access success";
      if (std::exchange(awaits_camera_access_, false)) HandleCameraAccessibleForFaceBeauty();
    };
    auto denied = [this] {
      VELMO_LOG(Trace) << "camera access fail";
      // Shares the flag with the other callback, so a denial uses it up as well and several clicks
      // bring up the guide once.
      if (std::exchange(awaits_camera_access_, false)) HandleCameraInaccessible(kActionPreviewFaceBeauty);
    };
    // The answer can arrive after the page has gone, so both callbacks are tied to its lifetime.
    inmeeting::AccessCamera(WhileAlive(this, granted), WhileAlive(this, denied), "ai_setting_preview_face_beauty");
  } else {
    ShowAlertForUnsupported(GetLocalizedString(kBeautyUnsupported), request.GetString(video::kUnsupportedReasonKey),
                            kFaceBeautyFunction, /*open_help_with_params=*/true);
  }
  // Reports whether the feature is supported, not whether camera access was granted, which may
  // still be undecided here.
  LogEventWithMeetingProperties("ai_setting_face_beauty_tab", {{"is_support", supported ? "support" : "not support"}});
}

void AiSettingsViewModel::HandleCameraAccessibleForFaceBeauty() {
  framework::module::Navigator::Of(context(), framework::PageStack::kWindow)
      .Push(pages::kFaceBeauty, VariantMap{{"beauty_pendant", 1}});
}

void AiSettingsViewModel::HandlePreviewBackgroundBlur(const Variant*) { HandleCameraAccessibleForBlur(); }

void AiSettingsViewModel::HandleCameraAccessibleForBlur() {
  // No camera access is requested on this path. The preview model alone decides, and a refusal
  // shows a toast.
  if (ReadModelAnswer<bool>(camera_preview::kIsBlurPageAllowed)) {
    ReportBlurClick();
    Navigate(pages::kBackgroundBlur, "navgitaion_inmeeting", kNavigatePush, /*parameters=*/nullptr, kBlurPageAnimation,
             kBlurPageAnimationStyle);
  } else {
    velmo_common::utils::ShowToast(this, GetLocalizedString(kBlurNotAllowed));
  }
  // Counts the click even if the page was refused, unlike ReportBlurClick().
  LogEventWithMeetingProperties("ai_setting_background_blur_tab");
}

// ---- Prompts ----

void AiSettingsViewModel::HandleCameraInaccessible(int action) {
  // Builds on the guide already published, if there is one, so fields that are not set below keep
  // their values.
  std::shared_ptr<Variant> guide = PickPropValue(kPropCameraGuide);
  if (!guide) guide = std::make_shared<Variant>();
  guide->Set("guide_title", GetLocalizedString(kGuideTitle));
  guide->Set("guide_text", GetLocalizedString(kGuideText));
  // A Windows settings URI that opens the privacy page for the camera.
  guide->Set("confirm_command", "ms-settings:privacy-webcam");
  guide->Set("confirm_button_text", GetLocalizedString(kGuideConfirm));
  guide->Set("cancel_button_text", GetLocalizedString(kGuideCancel));
  // Tells the view which entry was refused, for example kActionPreviewFaceBeauty.
  guide->Set("action", action);
  SetPropValue(kPropCameraGuide, std::move(guide));
}

void AiSettingsViewModel::ShowAlertForUnsupported(const std::string& title, const std::string& reason, int function,
                                                  bool open_help_with_params) {
  // An outdated system gets an alert with a single button and no help page. Any other reason is
  // treated as a matter of the device and offers a link to the help.
  if (reason == video::kSystemVersionUnsupported) {
    WithUnsupportedStyle(MakeAlert(this, {title, GetLocalizedString(kSystemTooOld), GetLocalizedString(kAcknowledge)}))
        .Show();
    analytics::LogEventWithIntProperty("inmeeting_null_null_system_null_null_exp", "function_name", function);
    return;
  }
  const AlertTexts texts = {title, GetLocalizedString(kDeviceUnsupported), GetLocalizedString(kLearnMore),
                            GetLocalizedString(kCancel)};
  // Captures its values by copy, because the button is pressed after this method has returned.
  // Only the positive button counts as a click and opens the help.
  auto pressed = [this, function, open_help_with_params](int button) {
    if (button != kPositive) return;
    analytics::LogEventWithIntProperty("inmeeting_null_null_device_null_null_click", "function_name", function);
    OpenUnsupportedDeviceHelp(context(), open_help_with_params);
  };
  WithUnsupportedStyle(MakeAlert(this, texts, pressed)).SetNeutralColor(kTextColor).Show();
  analytics::LogEventWithIntProperty("inmeeting_null_null_device_null_null_exp", "function_name", function);
}

}  // namespace velmo
