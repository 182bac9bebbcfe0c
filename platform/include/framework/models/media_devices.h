#pragma once

#include "framework/models/ids.h"

namespace models::media_devices {

enum Call : int {
  kGetCurrentSpeaker = 4,       // -> {device_id: string}
  kGetCurrentCamera = 6,        // -> {device_id: string}
  kSwitchCameraPreview = 9,     // {device_id: string, on: bool}
  kGetSpeakerConnectMode = 33,  // -> {speaker_connect_mode: int32 (absent = 1; 1 = kGetCurrentSpeaker names the speaker
                                // in use)}
  kGetCameraAccess = 37,        // {from: string} -> {camera_state: int64 (1 granted, 0 undecided, else refused),
                                // camera_accessible: bool}
  kAskMicAccess = 38,           // P2PCall, target = subscriber key; {from: string, is_mic_access: bool} -> none;
                                // replies with event kMicAccessAnswered
  kAskCameraAccess = 39,        // P2PCall, target = subscriber key; {from: string, is_camera_access: bool} -> none;
                                // replies with event kCameraAccessAnswered
  kGetBeautyAbility = 45,       // -> {face_beauty_enable: bool}
  kGetCameraFacing = 49,        // -> {is_front_camera: bool}; false = unknown
  kTakeCamera = 50,             // string: the calling function's name
  kReleaseCamera = 51,          // string: the calling function's name
};

enum Event : int {
  kCameraListChanged = 5,      // {add: bool, device_id: string}
  kDefaultCameraChanged = 21,  // {device_id: string}
  kMicAccessAnswered = 44,     // bool: granted
  kCameraAccessAnswered = 45,  // bool: granted
};

constexpr Id ModelOf(Call) { return kMediaDevices; }
constexpr Id ModelOf(Event) { return kMediaDevices; }

}  // namespace models::media_devices
