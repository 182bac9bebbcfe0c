#pragma once

#include "framework/models/ids.h"

namespace models::recording {

enum Call : int {
  kIsCloudRecordEnabled = 0,     // -> bool
  kGetRecordInfo = 6,            // -> {record_state: int32 (2 running, -1 and 0 stopped), record_type: int32
                                 // (1 = cloud)}
  kIsQuickRecordRunning = 63,    // -> the call's bool
  kEndQuickRecord = 64,          // {from: string, cancel_and_upload: bool}
  kReportLayoutInfo = 73,        // {layout_type: int32, layout_info: any}
  kGetLookAngleAtStart = 86,     // -> int64: 1, 2 or 3, 0 = none
  kIsSelfRecordStarter = 93,     // -> bool
  kGetRecordStarterKind = 94,    // -> int32 (2 = co-host)
  kGetCloudRecordSetting = 103,  // -> {cloud_record_fixed_mode_checked: bool (absent = true),
                                 // cloud_record_fixed_mode_type: int32, cloud_record_multi_mode_shared_screen_checked,
                                 // cloud_record_multi_mode_speaker_checked, cloud_record_audio_checked: bool}
  kCrossAccountJoinConfirmed = 112,
};

enum Event : int {
  kMeetingLeft = 54,       // not read
  kLayoutInfoWanted = 71,  // int32: layout type, 0 or none = error
};

constexpr Id ModelOf(Call) { return kRecording; }
constexpr Id ModelOf(Event) { return kRecording; }

}  // namespace models::recording
