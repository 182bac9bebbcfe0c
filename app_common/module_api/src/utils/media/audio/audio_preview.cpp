/*
 * Starts and stops test playback and test recording, and prepares the speaker for later sounds.
 * The preview functions check the caller's map, copy the needed entries and pass them to the audio
 * module. The functions for the default speaker first work out the device from the media devices
 * model, then use the audio module or, for preparation, the media engine directly.
 */
#include "module_api/utils/media/audio/audio_preview.h"

#include <string>

#include "framework/models/in_meeting_audio.h"
#include "framework/models/media_devices.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/media/audio/audio_devices.h"
#include "utils/media/audio/audio_module.h"
#include "velmosdk/media_engine.h"

namespace velmo_common::utils::audio {
namespace {

// In every other mode the client follows the system's default speaker.
constexpr int32_t kModeSelectedSpeaker = 1;

// A missing mode counts as 1, the selected speaker. So mode 1 or no mode leads to the model's
// current speaker, and a mode of 0 or 2 to the system default.
std::string GetCurrentSpeakerDeviceId() {
  const int32_t mode = ReadModelMap(models::media_devices::kGetSpeakerConnectMode)
                           .GetInt32("speaker_connect_mode", kModeSelectedSpeaker);
  if (mode != kModeSelectedSpeaker) return GetSpeakerSystemDefaultDevice();
  return ReadModelMap(models::media_devices::kGetCurrentSpeaker).GetString("device_id");
}

// Keeps the map for kPreviewSpeaker the same for both of its callers.
Variant Playback(const std::string& device_id, bool on, const char* file_path, int32_t loop_count) {
  return VariantMap{{"device_id", device_id}, {"on", on}, {"file_path", file_path}, {"loop_count", loop_count}};
}

}  // namespace

bool PreviewMic(const Variant* params) {
  if (!CheckParamsAreMap(params)) return false;
  return AskAudioModule<bool>(audio_module::kPreviewMic, VariantMap{{"device_id", params->GetString("device_id")},
                                                                    {"on", params->GetBoolean("on")}});
}

bool PreviewSpeaker(const Variant* params) {
  if (!CheckParamsAreMap(params)) return false;
  return AskAudioModule<bool>(audio_module::kPreviewSpeaker,
                              Playback(params->GetString("device_id"), params->GetBoolean("on"),
                                       params->GetCStr("file_path"), params->GetInt32("loop_count")));
}

bool AudioDetectMicRecord(const Variant* params) {
  if (!CheckParamsAreMap(params)) return false;
  return AskAudioModule<bool>(audio_module::kDetectMicRecord,
                              VariantMap{{"device_id", params->GetString("device_id")},
                                         {"on", params->GetBoolean("start")},
                                         {"file_path", params->GetString("file_path")}});
}

bool PlayAudioOnDefaultSpeaker(bool on, const char* file_path, int32_t loop_count) {
  // Looked up anew on each call, for stopping as well as for starting; no device is remembered in
  // between.
  const std::string device_id = GetCurrentSpeakerDeviceId();
  const auto result = CallAudioModule(audio_module::kPreviewSpeaker, Playback(device_id, on, file_path, loop_count));
  // Only a real boolean true counts as success. A missing answer or one of another type is treated
  // as a refusal.
  const bool accepted = result && result->IsBoolean() && result->AsBoolean();
  // A failed stop is not logged, but the caller still gets false.
  if (on && !accepted) VELMO_LOG(Warning) << "preview speaker failed, device_id = " << device_id;
  return accepted;
}

void PrepareAudioPlayerOnDefaultSpeaker() {
  const std::string device_id = GetCurrentSpeakerDeviceId();
  auto* engine = nuvap::av::GetMediaEngine();
  if (!engine) return;
  // Switches the speaker on without giving it a file to play. The return code is only logged, so
  // callers don't learn of a failure.
  const int code = engine->StartSpeaker(device_id, /*on=*/true);
  VELMO_LOG(Trace) << "audio device start speaker, ret = " << code;
}

// The entrance is switched off by a constant, so neither configuration nor device state affects
// the result.
bool IsShowAudioDetectPageEntrance() {
  constexpr bool kShown = false;
  VELMO_LOG(Trace) << "[audio_detect] audio detect page entrance is show: " << kShown;
  return kShown;
}

void TryShowAudioDetectWindow() { CallModel(models::in_meeting_audio::kShowAudioDetectWindow); }

}  // namespace velmo_common::utils::audio
