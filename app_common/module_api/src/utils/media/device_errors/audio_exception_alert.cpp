// The texts, actions and reports of the audio alert and banner.

#include "utils/media/device_errors/audio_exception_alert.h"

#include <map>
#include <utility>

#include "build_settings.h"
#include "framework/models/event_bus.h"
#include "framework/navigator.h"
#include "module_api/utils/foundation/branding.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/media/audio/audio_connect.h"
#include "module_api/utils/media/audio/audio_devices.h"
#include "module_api/utils/media/audio/audio_preview.h"
#include "utils/media/device_errors/alert_record.h"
#include "utils/media/device_errors/exception_actions.h"
#include "velmosdk/environment.h"

namespace velmo_common::utils::audio_exception {
namespace {

using namespace device_errors;

constexpr char kGuidePath[] = "/support/topic/1473/";
constexpr char kOverseasGuidePath[] = "/document/product/1054/35567";
constexpr int32_t kAudioSettingsTab = 2;

constexpr int kGuideText = 0x3E5876D2_id;
constexpr int kMicName = 0x03463FC8_id;
constexpr int kSpeakerName = 0x97D1E5C8_id;
constexpr int kBannerButton = 0x380110BA_id;

// Indexed by AudioExceptionActionType.
constexpr Action kActions[] = {
    {kNoName, false},
    {0x6BFF0AAF_id, true, "e#audio_device_abnormal#understood#click"},
    {0x52169227_id, true, "e#mic_no_authorization#cancel#click"},
    {0x71509C48_id, true},
    {0xECB5F6D7_id, false, "e#audio_device_abnormal#audio_test#click"},
    {0x3B365FEC_id, false, "e#audio_device_abnormal#audio_test#click"},
    {0xD4506098_id, true},
    {0x60E26E67_id, true, "e#audio_device_abnormal#cancel#click"},
    {0x15D1EB1C_id, true, "e#mic_no_authorization#settings#click"},
    {kNoName, true},
    {kNoName, false, "e#audio_device_abnormal#troubleshooting_guide#click",
     "e#mic_no_authorization#troubleshooting_guide#click"},
    {0x1F55D37F_id, true, "e#audio_device_abnormal#restart_service#click"},
};

constexpr ErrorCode kErrorCodes[] = {{1, "6"}, {3, "1"}, {4, "5"}, {5, "2"}, {6, "4"}, {7, "3"}};

// ---- Texts ----

struct ErrorTexts {
  int title, content, banner;
};

ErrorTexts GetErrorTexts(audio::AudioDeviceFailedType error) {
  if (error == audio::kAudioDeviceUnavailable) return {0x48B78E25_id, 0xBAF4E2A9_id, 0x6501BA11_id};
  if (error == audio::kAudioServiceFailed) return {0xF1CE9C3A_id, 0x759DABD5_id, 0x8B09F994_id};
  return {0x7F314FAA_id, 0x5FA99F84_id, 0x13253438_id};
}

struct SceneOptions {
  int title_suffix;
  AudioExceptionActionType main_action, sub_action;
};

SceneOptions GetSceneOptions(AudioExceptionScene scene) {
  if (scene == kSceneOfferContinue) return {0xB4417922_id, kActionContinue, kActionAudioTest};
  if (scene == kSceneOfferDisconnect) return {0xD7AD8537_id, kActionDisconnectAudio, kActionAudioTest};
  return {kNoName, kActionCancel, kActionAudioSettings};
}

std::string TextOrEmpty(int string_id) { return string_id == kNoName ? "" : GetLocalizedString(string_id); }

std::string GetDeviceTypeName(audio::DeviceType type) {
  if (type == audio::kDeviceTypeMic) return GetLocalizedString(kMicName);
  if (type == audio::kDeviceTypeSpeaker) return GetLocalizedString(kSpeakerName);
  VELMO_LOG(Notice) << "unsupport audio exception for device type: " << type;
  return "";
}

// Fills in the placeholders that an explanation may use.
std::string Explain(int string_id, const std::string& device_type) {
  return FormatString(string_id)
      .Arg("device_type", device_type)
      .Arg("app_name", context::GetAppName())
      .Arg("guide", GetLocalizedString(kGuideText))
      .Str();
}

AlertButton MakeButton(AudioExceptionActionType action) {
  return {action, TextOrEmpty(FindAction(kActions, action).name)};
}

// ---- Actions ----

void OpenAudioSettings(std::shared_ptr<const framework::Context> context) {
  framework::module::Navigator::Of(std::move(context), framework::PageStack::kWindow)
      .Push(pages::kSettings, VariantMap{{"selected_tab_id", kAudioSettingsTab}, {"top_most", true}});
}

void OpenAudioGuide(std::shared_ptr<const framework::Context> context) {
  if (velmosdk::utils::version_util::IsPiloraVersion()) {
    OpenGuide(std::move(context), build_settings::kOverseasHelpHost, kOverseasGuidePath);
  } else {
    OpenGuide(std::move(context), build_settings::kSupportHost, kGuidePath);
  }
}

void DisconnectAudio() {
  const Variant mode = VariantMap{{"audio_connect_mode", velmosdk::kAudioConnectModeNone}};
  audio::SetAudioConnectMode(&mode);
}

void SendMeetingEvent(models::event_bus::Event event) {
  CallModel(models::event_bus::kSendMeetingEvent, VariantMap{{"event_id", event}});
}

// ---- Reports ----

const char* ReportedDeviceType(audio::DeviceType type) {
  if (type == audio::kDeviceTypeMic) return "0";
  return type == audio::kDeviceTypeSpeaker ? "1" : "";
}

// Returns false if there is no failure to describe.
bool DescribeFailure(std::map<std::string, std::string>& properties) {
  audio::AudioDeviceState state;
  if (!audio::GetDeviceExceptionInfo(state)) {
    VELMO_LOG(Warning) << "get audio exception info fail";
    return false;
  }
  if (state.GetErrorType() == audio::kAudioDeviceWorks) {
    VELMO_LOG(Warning) << "has no audio exception, ignore";
    return false;
  }
  properties["input_device_type"] = ReportedDeviceType(state.GetDeviceType());
  properties["audio_error_type"] = ConvertDeviceFailedTypeReportFormat(kErrorCodes, state.GetErrorType());
  return true;
}

std::string GetAudioExceptionEventCode(AudioExceptionActionType action, AudioAlterReportType kind, bool exposure) {
  const bool no_permission = kind == kReportNoPermission;
  if (!exposure) return GetClickEvent(FindAction(kActions, action), action, no_permission);
  return no_permission ? "e#mic_no_authorization#all#exposure" : "e#audio_device_abnormal#all#exposure";
}

}  // namespace

void AudioDeviceStateToUIData(const audio::AudioDeviceState& state, AudioExceptionScene scene, Variant& result) {
  const std::string device_type = GetDeviceTypeName(state.GetDeviceType());
  const ErrorTexts texts = GetErrorTexts(state.GetErrorType());
  const SceneOptions options = GetSceneOptions(scene);

  AlertRecord record;
  record.title = FormatString(texts.title)
                     .Arg("device_type", device_type)
                     .Arg("device_name", state.GetDeviceId())
                     .Arg("suffix", TextOrEmpty(options.title_suffix))
                     .Str();
  record.content = Explain(texts.content, device_type);
  record.guide = {kActionGuide, GetLocalizedString(kGuideText)};
  record.main =
      MakeButton(state.GetErrorType() == audio::kAudioServiceFailed ? kActionUnderstood : options.main_action);
  record.sub = MakeButton(options.sub_action);
  record.close_action = kActionClose;
  record.device_id = state.GetDeviceId();
  record.error_type = state.GetErrorType();
  WriteAlertRecord(record, result);
  result.Set("third_action_name", "");
  result.Set("third_action_type", kActionNone);
  result.Set("device_type", state.GetDeviceType());
}

BannerContent GetBannerContent(const audio::AudioDeviceState& state) {
  BannerContent banner;
  banner.description = Explain(GetErrorTexts(state.GetErrorType()).banner, GetDeviceTypeName(state.GetDeviceType()));
  banner.guide = GetLocalizedString(kGuideText);
  if (state.GetErrorType() != audio::kAudioServiceFailed) {
    banner.button = GetLocalizedString(kBannerButton);
    banner.action = kActionAudioSettings;
  }
  return banner;
}

bool IsFinalAction(AudioExceptionActionType action) { return FindAction(kActions, action).is_final; }

void HandleAudioException(std::shared_ptr<const framework::Context> context, AudioExceptionActionType action) {
  VELMO_LOG(Trace) << "handle audio exception with action: " << action;
  switch (action) {
    case kActionAudioTest:
      if (audio::IsShowAudioDetectPageEntrance()) return audio::TryShowAudioDetectWindow();
      return OpenAudioSettings(std::move(context));
    case kActionAudioSettings:
      return OpenAudioSettings(std::move(context));
    case kActionDisconnectAudio:
      return DisconnectAudio();
    case kActionPermissionSettings:
      return SendMeetingEvent(models::event_bus::kOpenMicPermissionSettings);
    case kActionGuide:
      return OpenAudioGuide(std::move(context));
    case kActionRestartService:
      audio::RebootAudioDriver();
      return SendMeetingEvent(models::event_bus::kAudioDriverRestarted);
    default:
      return;
  }
}

void ReportAudioException(AudioExceptionActionType action, AudioAlterReportType kind, bool exposure) {
  std::map<std::string, std::string> properties;
  if (kind == kReportDeviceFailure && !DescribeFailure(properties)) return;
  SendReport(GetAudioExceptionEventCode(action, kind, exposure), std::move(properties));
}

}  // namespace velmo_common::utils::audio_exception
