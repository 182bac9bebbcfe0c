/*
 * Answers questions about users who join from several devices: which media a user has on, under
 * which id, and on which instance. The media state getters turn an index or a record into a lookup
 * in the states of the multi-join model, with a prefix that chooses between this instance and all
 * instances. The id, scene and instance questions go through Ask instead, which sends a small map
 * to that model and takes one value out of the reply. Two free functions supply the guide
 * intervals, in seconds.
 */
#include "module_api/utils/members/multi_join_user_identify_manager.h"

#include <iterator>

#include "framework/models/multi_join_identify.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/scope_singleton.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/members/member_lookup.h"
#include "utils/foundation/durations.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;
using MediaStateType = MultiJoinUserIdentifyManager::MediaStateType;
namespace calls = models::multi_join_identify;

// Two days, or 172800 seconds. Used when the server gives no integer.
constexpr uint64_t kDifferentSceneInterval = 2 * kSecondsPerDay;
constexpr uint64_t kSameSceneInterval = 7 * kSecondsPerDay;

// The key of a state is one of these prefixes, followed by the name at index `type - 1`.
constexpr char kThisInstance[] = "device_";
constexpr char kAllInstances[] = "user_";
// The order must follow the numbers of MediaStateType from 1 to 7: type 2 gives "device_audio_on"
// or "user_audio_on". A name inserted in the middle would shift the later types to the wrong
// state.
constexpr const char* kStateNames[] = {"audio_device_connect", "audio_on",     "video_on", "audio_share_on",
                                       "web_share_on",         "video_device", "screen_on"};

// `def` is the answer when the record is not a map, the model has no states for it, or the type is
// unknown. Once the states and the name are found, `def` plays no part, even if the entry itself
// is missing.
bool GetStateByRecord(const std::string& prefix, const Variant* user, MediaStateType type, bool def) {
  if (!user || !user->IsMap()) {
    VELMO_LOG(Error) << "use info is null";
    return def;
  }
  const auto states = GetModelProperty(models::kMultiJoinIdentify, calls::kGetMediaStates, user);
  if (!states) return def;
  // The lower bound keeps type 0 from indexing at -1. The last valid type is 7, and 8 would read
  // past the array.
  if (type < 1 || static_cast<size_t>(type) > std::size(kStateNames)) {
    VELMO_LOG(Error) << "unknown type : " << type;
    return def;
  }
  return states->Get(prefix + kStateNames[type - 1]).Get("enable").AsBoolean();
}

bool GetStateByIndex(const std::string& prefix, const Variant* user_index, MediaStateType type, bool def) {
  if (!user_index || !user_index->IsInteger()) {
    VELMO_LOG(Error) << "use user index when update.";
    return def;
  }
  framework::Model* members = member::GetMembersModel();
  // Without a members model there is no record to look up, so `def` is returned.
  return members ? GetStateByRecord(prefix, &member::GetUserInfo(members, user_index->AsInteger()), type, def) : def;
}

template <class T>
T Ask(calls::Call function, const Variant& parameter, const char* key) {
  // A reply without `key` gives T(): an empty string, 0 or false.
  return GetMapValueOrDefault(AskModel<Variant>(function, {}, parameter), key, T());
}

Variant Medium(const std::string& user_id, MediaStateType type) {
  return VariantMap{{"user_id", user_id}, {"media_state_type", type}};
}

Variant MediumOnInstance(const std::string& user_id, MediaStateType type, velmosdk::InstanceType instance) {
  Variant parameter = Medium(user_id, type);
  parameter.Set("instance_type", instance);
  return parameter;
}

uint64_t GetGuideInterval(const char* id, uint64_t def) {
  const Variant seconds = GetUIControlConfigValue("meeting", id);
  // A configured value that is not an integer, such as a string, is ignored in favour of `def`.
  return seconds.IsInteger() ? seconds.AsUint64() : def;
}

}  // namespace

MultiJoinUserIdentifyManager* MultiJoinUserIdentifyManager::SharedInstance() {
  return ScopeSingleton<MultiJoinUserIdentifyManager>::Get();
}

bool MultiJoinUserIdentifyManager::GetDeviceMediaStateByIndex(const Variant* user_index, MediaStateType type,
                                                              bool def) {
  return GetStateByIndex(kThisInstance, user_index, type, def);
}

bool MultiJoinUserIdentifyManager::GetDeviceMediaStateByUserInfo(const Variant* user, MediaStateType type, bool def) {
  return GetStateByRecord(kThisInstance, user, type, def);
}

bool MultiJoinUserIdentifyManager::GetUserMediaStateByIndex(const Variant* user_index, MediaStateType type, bool def) {
  return GetStateByIndex(kAllInstances, user_index, type, def);
}

bool MultiJoinUserIdentifyManager::GetUserMediaStateByUserInfo(const Variant* user, MediaStateType type, bool def) {
  return GetStateByRecord(kAllInstances, user, type, def);
}

std::string MultiJoinUserIdentifyManager::GetAVUserIdByUserId(const std::string& user_id, MediaStateType type) {
  return Ask<std::string>(calls::kGetAvUserId, Medium(user_id, type), "av_user_id");
}

uint64_t MultiJoinUserIdentifyManager::GetUserSceneByMediaStateType(const std::string& user_id, MediaStateType type) {
  return Ask<uint64_t>(calls::kGetUserScene, Medium(user_id, type), "user_scene");
}

bool MultiJoinUserIdentifyManager::IsInMultipleJoinMode(const std::string& user_id) {
  return Ask<bool>(calls::kIsMultiJoinMode, VariantMap{{"user_id", user_id}}, "is_multi_join_mode");
}

bool MultiJoinUserIdentifyManager::IsSameInstanceByUserId(const std::string& user_id, MediaStateType type,
                                                          velmosdk::InstanceType instance) {
  return Ask<bool>(calls::kIsSameInstance, MediumOnInstance(user_id, type, instance), "is_same_instance_by_userid");
}

bool MultiJoinUserIdentifyManager::MultiJoinIsOtherInstanceOpenDevice(const std::string& user_id, MediaStateType type,
                                                                      velmosdk::InstanceType instance) {
  return Ask<bool>(calls::kIsOtherInstanceOpenDevice, MediumOnInstance(user_id, type, instance),
                   "is_other_instance_open_device");
}

uint64_t DifferentSceneNotifiGuideTime() {
  return GetGuideInterval("different_scene_notify_guide_time", kDifferentSceneInterval);
}

uint64_t SameSceneNotifiGuideTime() { return GetGuideInterval("same_scene_notify_guide_time", kSameSceneInterval); }

}  // namespace velmo
