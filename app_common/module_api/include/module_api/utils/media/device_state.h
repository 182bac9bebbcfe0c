#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"

// The state of one microphone, speaker or camera, as the device modules report it. The enumerations carry the modules'
// numbers unchanged, so they may hold values that have no name here.
namespace velmo_common::utils {

namespace audio {

enum DeviceType : int32_t { kDeviceTypeUnknown = 0, kDeviceTypeMic = 5, kDeviceTypeSpeaker = 6 };

enum AudioDeviceFailedType : int32_t {
  kAudioDeviceWorks = 0,
  kAudioDeviceUnavailable = 3,
  kAudioServiceFailed = 5,
};

}  // namespace audio

namespace video {

enum DeviceState : int32_t { kDeviceStateUnknown = 0, kDeviceStateFailed = 1 };

enum VideoDeviceFailedType : int32_t {
  kVideoDeviceWorks = 0,
  kVideoDeviceUnavailable = -121,
  kVideoDeviceStartFailed = -130,
  kVideoDeviceNoPermission = -201,
};

}  // namespace video

// The common part of AudioDeviceState and VideoDeviceState. `Detail` is the field in which they differ.
template <class Error, class Detail>
class BasicDeviceState {
 public:
  BasicDeviceState() = default;
  BasicDeviceState(const std::string& device_id, const Detail& detail) : detail_(detail), device_id_(device_id) {}

  bool operator==(const BasicDeviceState& other) const {
    return device_id_ == other.device_id_ && detail_ == other.detail_ && error_type_ == other.error_type_;
  }
  bool operator!=(const BasicDeviceState& other) const { return !(*this == other); }

  const std::string& GetDeviceId() const { return device_id_; }
  void SetDeviceId(const std::string& device_id) { device_id_ = device_id; }

  // The error type is 0 while the device works.
  const Error& GetErrorType() const { return error_type_; }
  void SetErrorType(const Error& error_type) { error_type_ = error_type; }

 protected:
  Error error_type_{};
  Detail detail_{};
  std::string device_id_;
};

namespace audio {

class VELMO_EXPORT AudioDeviceState : public BasicDeviceState<AudioDeviceFailedType, DeviceType> {
 public:
  using BasicDeviceState::BasicDeviceState;

  const DeviceType& GetDeviceType() const { return detail_; }
  void SetDeviceType(const DeviceType& type) { detail_ = type; }
};

// Reads the current microphone or speaker failure. Returns false and leaves `state` unchanged if the audio model
// reports none. Main thread only.
VELMO_EXPORT bool GetDeviceExceptionInfo(AudioDeviceState& state);

}  // namespace audio

namespace video {

class VELMO_EXPORT VideoDeviceState : public BasicDeviceState<VideoDeviceFailedType, DeviceState> {
 public:
  using BasicDeviceState::BasicDeviceState;

  const DeviceState& GetDeviceState() const { return detail_; }
  void SetDeviceState(const DeviceState& state) { detail_ = state; }
};

// Reads the camera's current state. Returns false and leaves `state` unchanged if the camera model reports none. Main
// thread only.
VELMO_EXPORT bool GetDeviceExceptionInfo(VideoDeviceState& state);

}  // namespace video
}  // namespace velmo_common::utils
