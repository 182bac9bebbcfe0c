#pragma once

#include <cstdint>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo {

// Reads the media states from the record of a user who may have joined from several devices. Copies the record.
class VELMO_EXPORT MultiDeviceUserDataManager {
 public:
  // Values 5 to 7 differ from those of MultiJoinUserIdentifyManager::MediaStateType.
  enum MediaStateType : int32_t {
    kAudioDevice = 1,
    kAudioOn = 2,
    kVideoOn = 3,
    kAudioShareOn = 4,
    kScreenShareOn = 5,
    kWebShareOn = 6,
    kVideoDevice = 7,
  };

  explicit MultiDeviceUserDataManager(const Variant* user);
  virtual ~MultiDeviceUserDataManager() = default;

  // Returns false if the state or the type is unknown.
  virtual bool GetMediaStateByType(MediaStateType type) = 0;

 protected:
  Variant user_info_;
  Variant local_device_media_state_;  // Null for everybody but the local user.
};

// The states of all the user's devices together.
class VELMO_EXPORT MultiDevicePolymericDataManager : public MultiDeviceUserDataManager {
 public:
  explicit MultiDevicePolymericDataManager(const Variant* user) : MultiDeviceUserDataManager(user) {}

  bool GetMediaStateByType(MediaStateType type) override;
};

// The states of the device that runs this client. They are all false for another participant.
class VELMO_EXPORT MultiDeviceLocalDataManager : public MultiDeviceUserDataManager {
 public:
  explicit MultiDeviceLocalDataManager(const Variant* user) : MultiDeviceUserDataManager(user) {}

  bool GetMediaStateByType(MediaStateType type) override;
};

}  // namespace velmo
