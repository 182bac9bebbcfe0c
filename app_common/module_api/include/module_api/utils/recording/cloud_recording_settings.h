#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Reads and writes the user's cloud recording settings, and reads those of the current meeting. Main thread only.
namespace velmo_common::utils::record {

// Writes the settings page's values into `record`, keeping its other keys. Unless the server has enabled these
// settings, writes only cloud_record_setting_enable, as false. All values are bools unless noted.
//
//   cloud_record_setting_enable                    The settings are available.
//   cloud_record_setting_use_new_ui                The page uses the new layout.
//
//   cloud_record_fixed_mode_checked                Record from a single view.
//   cloud_record_fixed_mode_type                   An int32. 1: the host picks the view. 3: the host also picks the
//                                                  layout. 2: neither. Absent if both 1 and 3 are unavailable.
//   cloud_record_fixed_mode_host_lock_enable       Type 1 is available.
//   cloud_record_fixed_mode_host_layout_enable     Type 3 is available.
//   cloud_record_fixed_mode_pulldown_lock          The type cannot be changed.
//
//   cloud_record_multi_mode_enable                 The screen and the speaker can be recorded separately.
//   cloud_record_multi_mode_shared_screen_checked  Record the shared screen.
//   cloud_record_multi_mode_speaker_checked        Record the speaker.
//
//   cloud_record_audio_checked                     Make an audio-only recording.
//
// The prefixes cloud_record_fixed_mode, cloud_record_multi_mode and cloud_record_audio each also have a "_lock" key,
// and a "_lock_alert" string that tells the user why the setting is locked.
VELMO_EXPORT void GetCloudRecordSetting(Variant& record);

// Saves the "_checked" and "_type" values that are present in `record`. Do not read them back right away, because the
// client may save them asynchronously.
VELMO_EXPORT void SetCloudRecordSetting(const Variant& record);

// Returns whether "cloud_record_fixed_mode_pulldown_lock" is set in `record` and, with the new layout, also the "_lock"
// keys of fixed mode and multi-mode. Ignores the lock of audio-only recordings.
VELMO_EXPORT bool IsMultiRecordAllDisable(const Variant& record);

// ---- Individual settings ----

// Returns the fixed-mode type from the server's switches, or 2 if that type is unavailable.
VELMO_EXPORT int GetAbilityAutoRecordHostLockValue();

// Returns whether fixed-mode type 3, in which the host picks the layout, is available. The current meeting can override
// the server's switch.
VELMO_EXPORT bool IsAbilityAutoRecordLayoutEnable();

// ---- The current meeting ----

// Returns the meeting's "_checked" and "_type" values, with the same keys as GetCloudRecordSetting(), or an empty map
// if it has none. A missing cloud_record_fixed_mode_checked means true.
VELMO_EXPORT Variant GetCloudRecordInMeetingSetting();

// Returns the view setting that applied when the meeting's cloud recording started. The values are those of
// cloud_record_fixed_mode_type above. Returns 0 if the meeting reports none.
VELMO_EXPORT int GetLookAngleTypeWhenBeginCloudRecord();

}  // namespace velmo_common::utils::record
