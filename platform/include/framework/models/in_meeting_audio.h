#pragma once

#include "framework/models/ids.h"

namespace models::in_meeting_audio {

enum Call : int {
  kEnableShareAudio = 23,     // bool
  kFollowUpConnectMode = 68,  // 2
  kProMusicModeChanged = 69,  // {reason: int32 (0 general, 1 all devices, 2 one device)}
  kConnectChosenOnAlert = 71,
  kHasDeviceException = 93,  // -> bool
  kGetDeviceException = 94,  // -> {device_id: string, device_type, error_type: int32}; false = none
  kNextDeviceException = 95,
  kMarkExceptionExposure = 96,  // {user_trigger: bool, device_id: string}
  kShowDeviceExceptionAlert = 97,
  kRecheckDeviceException = 99,
  kRaiseMicNotAccessAlert = 112,
  kReportMicAccess = 113,  // {from: string, is_mic_access: bool}
  kIsMicOnLoading = 118,   // -> the call's bool
  kShowAudioDetectWindow = 128,
};

enum Event : int {
  kDeviceException = 25,  // {device_id: string, device_type, error_type: int32 (0 = resolved), user_trigger: bool}
  kMicAccessResult = 34,  // {is_mic_access: bool, from: string}
};

constexpr Id ModelOf(Call) { return kInMeetingAudio; }
constexpr Id ModelOf(Event) { return kInMeetingAudio; }

}  // namespace models::in_meeting_audio
