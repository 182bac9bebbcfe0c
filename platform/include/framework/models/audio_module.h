#pragma once

#include "framework/models/ids.h"

namespace models::audio_module {

enum Call : int {
  kGetMicVolume = 15720683,                    // string: device id -> int32
  kGetMicDynamicVolume = 35620736,             // string: device id -> int32
  kGetAssociatedUser = 138277933,              // -> int64: user index
  kEnableSpeakerEnhance = 145246470,           // bool
  kGetAudioConnectMode = 147720450,            // -> int32 (0 none, 1 local audio, 2 telephone)
  kIsAutoMicVolumeEnabled = 149004850,         // -> bool
  kSetVirtualSystemSpeakerMute = 181072919,    // bool -> bool
  kRebootAudioDriver = 183072062,              // true
  kGetAudioPushedType = 185742781,             // -> int32
  kDetectMicRecord = 196801499,                // {device_id, file_path: string, on: bool} -> bool
  kMusicModeChanged = 199068289,               // true
  kSetSystemSpeakerMute = 200175308,           // bool -> bool
  kIsSpeakerModeEarphoneEnabled = 214181768,   // -> bool
  kGetMicAccessState = 215505857,              // string: the caller's name, or "unknown" -> int32 (1 granted,
                                               // 0 undecided, else refused)
  kSetSpeakerVolume = 225551445,               // {device_id: string, volume: int32}
  kEnableAutoMicVolume = 226416942,            // bool
  kEnableBwe = 238717268,                      // bool
  kIsBweEnabled = 272615722,                   // -> bool
  kGetDefaultMicState = 282419623,             // -> {default_mic_on: bool, default_mic_off_reason: uint64}
  kSetSpeakerMode = 339702248,                 // int32 -> bool
  kSetMicVolume = 348092837,                   // {device_id: string, volume: int32}
  kGetCurrentSpeakerList = 348228373,          // -> bool
  kIsAudioPushed = 356312886,                  // -> bool
  kGetSpeakerSystemDefaultDevice = 360438130,  // -> string
  kEnableOccupyMic = 413687239,                // bool
  kUpdateMicState = 462224431,
  kGetMicSystemDefaultDevice = 472348399,  // -> string
  kGetLastMicOnState = 551196832,          // -> int32
  kSetSystemEffectMode = 558573659,        // int32
  kIsDriveModeEnabled = 603558836,         // -> bool
  kPreviewMic = 617793515,                 // {device_id: string, on: bool} -> bool
  kSetAudioConnectMode = 642227947,        // {audio_connect_mode: int32, from_join, default_mic_on,
                                           // connect_local_by_user: bool}
  kGetAccompanyVolume = 656726754,         // -> int32
  kGetSystemEffectMode = 681311894,        // -> int32
  kIsSmartSupported = 682127543,           // -> bool
  kGetForceMicOnWhenJoined = 725280780,    // -> bool
  kEnableSmart = 741385432,                // bool
  kResetVocalEnhancement = 772837512,
  kIsDenoiseSupported = 776501774,       // -> bool
  kGetNsLevel = 788965620,               // -> int32: the level in the module's numbering
  kIsSystemSpeakerMute = 805361648,      // bool: the caller's flag -> bool
  kGetSpeakerVolume = 888634094,         // string: device id -> int32
  kSetNsLevel = 927596055,               // int32: the level in the module's numbering
  kIsSmartEnabled = 935599804,           // -> bool
  kGetMicEndPointId = 956722370,         // string: device id -> string
  kEnableStartMic = 960122298,           // bool
  kIsBweSupported = 986770351,           // -> bool
  kIsMusicModeEnabled = 1004733138,      // -> bool
  kPreviewSpeaker = 1031844092,          // {device_id, file_path: string, on: bool, loop_count: int32} -> bool
  kPushAudio = 1084780747,               // {audio_permission_request, is_grant, enable_push_audio, from_user: bool,
                                         // type: int32} -> bool
  kGetSpeakerSystemVolume = 1126501154,  // string: device id -> int32
  kGetSpeakerEndPointId = 1126849457,    // string: device id -> string
  kMuteAudioOutput = 1127754526,         // bool
  kEnableDriveMode = 1173054153,         // bool
  kEnableMusicMode = 1212556462,         // bool
  kSetSpeakerSystemVolume = 1219010605,  // {device_id: string, volume: int32}
};

constexpr Id ModelOf(Call) { return kAudioModule; }

}  // namespace models::audio_module
