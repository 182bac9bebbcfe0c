#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/types.h"

namespace velmo {

// A participant can join one meeting from several devices ("instances") at once. This class tells which instance has
// the microphone, the camera or a share. It keeps no state. Main thread only.
class VELMO_EXPORT MultiJoinUserIdentifyManager {
 public:
  // Values 5 to 7 differ from those of MultiDeviceUserDataManager::MediaStateType.
  enum MediaStateType : int32_t {
    kAudioDeviceConnect = 1,
    kAudioOn = 2,
    kVideoOn = 3,
    kAudioShareOn = 4,
    kWebShareOn = 5,
    kVideoDevice = 6,
    kScreenOn = 7,
  };

  static MultiJoinUserIdentifyManager* SharedInstance();
  virtual ~MultiJoinUserIdentifyManager() = default;

  // These return a media state of the instance that runs this client. They return `def` if an argument is invalid or
  // the model cannot be called.
  bool GetDeviceMediaStateByIndex(const Variant* user_index, MediaStateType type, bool def);
  bool GetDeviceMediaStateByUserInfo(const Variant* user, MediaStateType type, bool def);

  // Like the above, but for all of the user's instances together.
  bool GetUserMediaStateByIndex(const Variant* user_index, MediaStateType type, bool def);
  bool GetUserMediaStateByUserInfo(const Variant* user, MediaStateType type, bool def);

  // Returns the media engine's id for the instance that has the media state `type`, or an empty string if it is
  // unknown.
  std::string GetAVUserIdByUserId(const std::string& user_id, MediaStateType type);

  // Returns 0 if the scene is unknown.
  uint64_t GetUserSceneByMediaStateType(const std::string& user_id, MediaStateType type);

  bool IsInMultipleJoinMode(const std::string& user_id);

  // The first returns whether `instance` is the one with the media state `type`, and the second whether another
  // instance has it. Both return false if unknown.
  bool IsSameInstanceByUserId(const std::string& user_id, MediaStateType type, velmosdk::InstanceType instance);
  bool MultiJoinIsOtherInstanceOpenDevice(const std::string& user_id, MediaStateType type,
                                          velmosdk::InstanceType instance);
};

// These return the seconds between two hints about joining from several devices. The defaults are two days and seven
// days.
VELMO_EXPORT uint64_t DifferentSceneNotifiGuideTime();
VELMO_EXPORT uint64_t SameSceneNotifiGuideTime();

}  // namespace velmo
