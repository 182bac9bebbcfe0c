/*
 * Looks up one media state, such as audio on, in a user record. The constructor copies the record,
 * and the two GetMediaStateByType versions differ only in the source they read and in the key
 * column: the whole user for one, the local device for the other. A null source or an unknown type
 * counts as off.
 */
#include "module_api/utils/members/multi_device_user_data_manager.h"

#include "module_api/utils/foundation/log.h"

namespace velmo {
namespace {

using Manager = MultiDeviceUserDataManager;

struct StateKeys {
  Manager::MediaStateType type;
  const char* all_devices;
  const char* this_device;
};
constexpr StateKeys kStateKeys[] = {
    {Manager::kAudioDevice, "has_audio_in_device", "audio_device_connect"},
    {Manager::kAudioOn, "audio", "audio_on"},
    {Manager::kVideoOn, "video", "video_on"},
    {Manager::kAudioShareOn, "up_audio_share_on", "share_audio_on"},
    {Manager::kScreenShareOn, "screen", "screen_share_on"},
    {Manager::kWebShareOn, "up_web_share_on", "share_web_on"},
    {Manager::kVideoDevice, "has_video_in_device", "has_video_in_device"},
};

// `key` picks the column: for kAudioOn, all_devices reads "audio" and this_device reads
// "audio_on".
bool ReadState(const Variant& states, const char* name_in_log, const char* StateKeys::*key,
               Manager::MediaStateType type) {
  if (states.IsNull()) {
    VELMO_LOG(Trace) << name_in_log << " is empty";
    return false;
  }
  for (const StateKeys& keys : kStateKeys) {
    if (keys.type == type) return states.GetBoolean(keys.*key);
  }
  VELMO_LOG(Trace) << "unknown type";
  return false;
}

}  // namespace

MultiDeviceUserDataManager::MultiDeviceUserDataManager(const Variant* user) : user_info_(user ? *user : Variant()) {
  // Filled only for the local user, so for anybody else MultiDeviceLocalDataManager finds null and
  // reports false.
  if (user_info_.GetBoolean("self")) local_device_media_state_ = user_info_.Get("current_device_media_state");
}

bool MultiDevicePolymericDataManager::GetMediaStateByType(MediaStateType type) {
  return ReadState(user_info_, "user_info_", &StateKeys::all_devices, type);
}

bool MultiDeviceLocalDataManager::GetMediaStateByType(MediaStateType type) {
  return ReadState(local_device_media_state_, "local_device_media_state_", &StateKeys::this_device, type);
}

}  // namespace velmo
