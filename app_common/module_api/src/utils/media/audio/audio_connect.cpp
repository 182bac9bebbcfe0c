/*
 * Reads and changes how the user's audio is connected, and opens the prompts for choosing a
 * connection. Mode changes, including the one made from the mobile alert, pass through
 * SetAudioConnectMode(), which calls the audio module and then informs the in-meeting audio model.
 * Parameter maps are checked first and reduced to known keys before they reach the module. The
 * desktop prompt is a page pushed on the window stack, the mobile one an alert with a callback.
 */
#include "module_api/utils/media/audio/audio_connect.h"

#include <initializer_list>
#include <utility>

#include "framework/models/in_meeting_audio.h"
#include "framework/navigator.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/media/device_errors/audio_exception.h"
#include "utils/foundation/common_texts.h"
#include "utils/media/audio/audio_module.h"

namespace velmo_common::utils::audio {
namespace {

constexpr int kConnectTitle = 0x29E92E30_id;
constexpr int kConnectContent = 0xC87FEEF3_id;
constexpr int kConnectAccept = 0x8EEED409_id;

// The in-meeting audio model gets this value after every change, whatever the new mode is.
constexpr int32_t kConnectModeFollowUp = 2;

// Returns a map with just the given keys of `params`. Missing ones become 0 or false.
Variant Pick(const Variant& params, const char* number_key, std::initializer_list<const char*> flag_keys) {
  Variant picked = VariantMap{{number_key, params.GetInt32(number_key)}};
  // Each flag is written even if the caller left it out, so the module gets a complete map and no
  // keys beyond the listed ones.
  for (const char* key : flag_keys) picked.Set(key, params.GetBoolean(key));
  return picked;
}

// Uses the public setter so that the follow-up call is made here too. "from_join" and
// "default_mic_on" are not in the map, so Pick() sends them as false.
void ConnectThisDevice() {
  CallModel(models::in_meeting_audio::kConnectChosenOnAlert);
  const Variant mode =
      VariantMap{{"audio_connect_mode", velmosdk::kAudioConnectModeComputer}, {"connect_local_by_user", true}};
  SetAudioConnectMode(&mode);
  analytics::LogEventWithProperty("connect_audio", "connect", "1");
}

}  // namespace

// A failed call yields 0, which is cast like a real answer, so callers can't tell the two apart.
velmosdk::AudioConnectMode GetAudioConnectMode() {
  return static_cast<velmosdk::AudioConnectMode>(AskAudioModule<int>(audio_module::kGetAudioConnectMode));
}

bool IsAudioConnectModePstn() { return GetAudioConnectMode() == velmosdk::kAudioConnectModeTelephone; }

void SetAudioConnectMode(const Variant* params) {
  if (!CheckParamsAreMap(params)) return;
  CallAudioModule(audio_module::kSetAudioConnectMode,
                  Pick(*params, "audio_connect_mode", {"from_join", "default_mic_on", "connect_local_by_user"}));
  // Sent after the module call and without looking at its result.
  CallModel(models::in_meeting_audio::kFollowUpConnectMode, kConnectModeFollowUp);
}

// Adds two entries to the caller's map. If the call fails, the map is left as it was; if just a
// key is missing from the answer, false or 0 is stored.
bool GetDefaultMicState(Variant* record) {
  if (!CheckParamsAreMap(record)) return false;
  const auto state = CallAudioModule(audio_module::kGetDefaultMicState);
  if (!state) return false;
  record->Set("default_mic_on", GetMapValueOrDefault(*state, "default_mic_on", false));
  record->Set("default_mic_off_reason", GetMapValueOrDefault<uint64_t>(*state, "default_mic_off_reason", 0));
  return true;
}

// The return value tells whether the module answered, not whether the microphone is forced on. If
// the answer is "not forced", this returns true and `*out` is false.
bool GetForceMicOnWhenJoined(Variant* out) {
  if (!CheckParams(out != nullptr)) return false;
  const auto forced = CallAudioModule(audio_module::kGetForceMicOnWhenJoined);
  if (forced) *out = forced->AsBoolean();
  return forced != nullptr;
}

velmosdk::LastMicOnState GetLastMicOnState() {
  return static_cast<velmosdk::LastMicOnState>(AskAudioModule<int>(audio_module::kGetLastMicOnState));
}

// False can mean invalid parameters, a failed call or a refusal by the module; only the first is
// logged here.
bool PushAudio(const Variant* params) {
  return CheckParamsAreMap(params) &&
         AskAudioModule<bool>(
             audio_module::kPushAudio,
             Pick(*params, "type", {"audio_permission_request", "is_grant", "enable_push_audio", "from_user"}));
}

bool IsAudioPushed() { return AskAudioModule<bool>(audio_module::kIsAudioPushed); }
int32_t GetAudioPushedType() { return AskAudioModule<int32_t>(audio_module::kGetAudioPushedType); }

void ShowDesktopSelectVideoDevice(std::shared_ptr<const framework::Context> context, const Variant& params) {
  // With telephone audio, nothing is opened, marked as complete or logged.
  if (IsAudioConnectModePstn()) return;
  audio_exception::SetJoinMeetingAudioSelectComplete(true);
  framework::module::Navigator::Of(std::move(context), framework::PageStack::kWindow).Push(pages::kAudioSelect, params);
  VELMO_LOG(Trace) << "show_audio_connect_mode_select_view";
  analytics::LogEvent("e#meeting#join_audio#click");
}

// `on_done` may be empty. It gets false after the user accepts and true after a decline, but a
// decline is reported only if `allow_done` is set. Any other button value changes nothing and
// calls nothing.
void ShowMobileSelectVideoDevice(framework::UIViewModel* view_model, std::function<void(bool)> on_done,
                                 bool allow_done) {
  const AlertTexts texts{GetLocalizedString(kConnectTitle), GetLocalizedString(kConnectContent),
                         GetLocalizedString(kConnectAccept), GetLocalizedString(common_texts::kCancel)};
  MakeAlert(view_model, texts, [on_done = std::move(on_done), allow_done](int button) {
    const bool accepted = button == framework::UIViewModel::kPositive;
    const bool declined = button == framework::UIViewModel::kNegative;
    // Comes before `on_done`, so the mode change has already been requested when the callback
    // runs.
    if (accepted) ConnectThisDevice();
    if (on_done && (accepted || (declined && allow_done))) on_done(declined);
  }).Show();
}

}  // namespace velmo_common::utils::audio
