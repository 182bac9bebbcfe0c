/*
 * Answers questions about microphone access and audio device exceptions, and triggers the matching
 * alerts. The access state comes from the audio module, while the alerts and the loading and
 * exception checks go to the in-meeting audio model. Nothing is cached here, so each call asks
 * again.
 */
#include "module_api/utils/media/audio/audio_access.h"

#include <cstdint>

#include "framework/models/in_meeting_audio.h"
#include "module_api/utils/foundation/branding.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "utils/media/audio/audio_module.h"

namespace velmo_common::utils::audio {
namespace {

constexpr int32_t kMicAccessGranted = 1;
constexpr int32_t kMicGuideType = 0;

constexpr int kGuideTitle = 0x56BA93CF_id;
constexpr int kGuideText = 0x14BA0763_id;
constexpr int kGuideKeyWord = 0x9C93E9E8_id;
constexpr int kGuideConfirm = 0x26C9CFC3_id;
constexpr int kGuideCancel = 0x891AA327_id;

}  // namespace

bool GetMicAccessibility(const Variant* params, Variant* out) {
  if (!out) return false;
  const Variant& request = params ? *params : Variant::Null();
  const auto state = CallAudioModule(audio_module::kGetMicAccessState, request.GetString("from", "unknown"));
  // Without an answer `out` stays untouched, so callers must check the return value before reading
  // it.
  if (!state) return false;
  // Only state 1 counts as accessible. A state of 2 would give false here, with the raw 2 kept in
  // "mic_state" for callers that need the difference.
  out->Set("mic_accessible", state->AsInt32() == kMicAccessGranted);
  out->Set("mic_state", state->AsInt32());
  return true;
}

void MakeMicNotAccessData(Variant& data) {
  data.Set("guide_title", FormatString(kGuideTitle).Arg("app_name", context::GetAppName()).Str());
  data.Set("guide_text", GetLocalizedString(kGuideText));
  // This URI opens the microphone privacy page of the Windows settings.
  data.Set("confirm_command", "ms-settings:privacy-microphone");
  data.Set("type", kMicGuideType);
  data.Set("confirm_button_text", GetLocalizedString(kGuideConfirm));
  data.Set("cancel_button_text", GetLocalizedString(kGuideCancel));
  data.Set("guide_text_key_word", GetLocalizedString(kGuideKeyWord));
}

void RaiseMicNotAccessAlert() { CallModel(models::in_meeting_audio::kRaiseMicNotAccessAlert); }
// The answer is the return value of CallModel() itself, whereas HasAudioDeviceException() reads a
// bool result from the model.
bool IsMicOnLoading() { return CallModel(models::in_meeting_audio::kIsMicOnLoading); }
bool HasAudioDeviceException() { return AskModel<bool>(models::in_meeting_audio::kHasDeviceException); }
void TryShowDeviceExceptionAlert() { CallModel(models::in_meeting_audio::kShowDeviceExceptionAlert); }

// Any configured value other than 1 counts as off, as does the fallback 0.
bool IsNewAudioDeviceExceptionOpen() {
  return GetUIControlConfigInt("inmeeting", "audio_device_exception_open_new_style", 0) == 1;
}

}  // namespace velmo_common::utils::audio
