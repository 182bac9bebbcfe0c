/*
 * Tells from a member's record whether the microphone, camera or a share is present or on. Each
 * question is a Flag with two keys: one in the record itself and one in the nested map of local
 * state, which wins if the record is marked "self". The update functions write the local value
 * back under the record's own key, so that code reading the plain key sees it too.
 * GetAssociateUserInfo() fetches the record of the associated user.
 */
#include "module_api/utils/media/member_devices.h"

#include "framework/models/members.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "utils/media/audio/audio_module.h"

namespace velmo_common::utils {
namespace {

constexpr char kLocalState[] = "current_device_media_state";

struct Flag {
  const char* key;        // In the record.
  const char* local_key;  // In the record's kLocalState.
};

constexpr Flag kHasMic{"has_audio_in_device", "audio_device_connect"};
constexpr Flag kAudioOn{"audio", "audio_on"};
constexpr Flag kSharesAudio{"up_audio_share_on", "share_audio_on"};
constexpr Flag kHasCamera{"has_video_in_device", "has_video_in_device"};
constexpr Flag kVideoOn{"video", "video_on"};
constexpr Flag kSharesScreen{"screen", "screen_share_on"};
constexpr Flag kSharesWebPage{"up_web_share_on", "share_web_on"};

bool CheckRecord(const Variant* user) {
  if (user && user->IsMap()) return true;
  VELMO_LOG(Error) << "user_info is not map";
  return false;
}

// For example, if "audio" is true and the nested "audio_on" is false, kAudioOn reads false when
// "self" is true, and true for another member. A record that is not a map reads false.
bool ReadFlag(const Variant& user, const Flag& flag) {
  if (!CheckRecord(&user)) return false;
  // A "self" record without the nested map falls back to its own key.
  const bool local = user.Has(kLocalState) && user.GetBoolean("self");
  return local ? user[kLocalState].GetBoolean(flag.local_key) : user.GetBoolean(flag.key);
}

void UpdateFlag(Variant& user, const Flag& flag, const char* log_name) {
  // Another member's record stays as it is, and a missing key is not added.
  if (!user.Has(flag.key) || !user.GetBoolean("self")) return;
  const bool value = ReadFlag(user, flag);
  user.Set(flag.key, value);
  VELMO_LOG(Trace) << log_name << " to: " << value;
}

}  // namespace

namespace audio {

bool IsDeviceAudioDeviceConnect(const Variant& user_info) { return ReadFlag(user_info, kHasMic); }
bool IsDeviceAudioOn(const Variant& user_info) { return ReadFlag(user_info, kAudioOn); }
bool IsDeviceShareAudioOn(const Variant& user_info) { return ReadFlag(user_info, kSharesAudio); }

void UpdateDeviceLocalAudio(Variant* user_info) {
  if (!CheckRecord(user_info)) return;
  UpdateFlag(*user_info, kHasMic, "audio_connect");
  UpdateFlag(*user_info, kAudioOn, "audio");
}

bool GetAssociateUserInfo(Variant* out) {
  if (!CheckParams(out != nullptr)) return false;
  const auto user_index = CallAudioModule(models::audio_module::kGetAssociatedUser);
  // Without an associated user `*out` is left untouched.
  if (!user_index) return false;
  *out = ReadModelMap(models::members::kGetUserCopy, user_index->AsInteger());
  return true;
}

}  // namespace audio

namespace video {

bool IsDeviceHasVideoInDevice(const Variant& user_info) { return ReadFlag(user_info, kHasCamera); }
bool IsDeviceVideoOn(const Variant& user_info) { return ReadFlag(user_info, kVideoOn); }
bool IsDeviceScreenShareOn(const Variant& user_info) { return ReadFlag(user_info, kSharesScreen); }
bool IsDeviceWebScreenShareOn(const Variant& user_info) { return ReadFlag(user_info, kSharesWebPage); }

void UpdateDeviceLocalVideo(Variant* user_info) {
  if (!CheckRecord(user_info)) return;
  UpdateFlag(*user_info, kHasCamera, "has_video_in_device");
  UpdateFlag(*user_info, kVideoOn, "video");
}

}  // namespace video
}  // namespace velmo_common::utils
