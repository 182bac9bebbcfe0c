#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// How the user wants meetings recorded in the cloud, and what the running meeting has chosen. Main looper.
namespace velmo_common::utils::record {

// Fills the map of a settings page; other members stay. Where the server offers no such settings, the first member is
// false and the only one.
//
//   cloud_record_setting_enable                    bool
//   cloud_record_setting_use_new_ui                bool
//
//   cloud_record_fixed_mode_checked                bool: a record from one perspective
//   cloud_record_fixed_mode_type                   int32: 1 the host designates it, 3 and the layout, 2 neither;
//                                                  absent when neither 1 nor 3 is on offer
//   cloud_record_fixed_mode_host_lock_enable       bool: 1 is on offer
//   cloud_record_fixed_mode_host_layout_enable     bool: 3 is on offer
//   cloud_record_fixed_mode_pulldown_lock          bool: the type is locked
//
//   cloud_record_multi_mode_enable                 bool: the screen and the speaker can have records of their own
//   cloud_record_multi_mode_shared_screen_checked  bool
//   cloud_record_multi_mode_speaker_checked        bool
//
//   cloud_record_audio_checked                     bool: only the sound is recorded
//
// Each of cloud_record_fixed_mode, …_multi_mode and …_audio also has a _lock (bool) and a _lock_alert (string), which
// tells the user why it is locked.
VELMO_EXPORT void GetCloudRecordSetting(Variant& record);

// Keeps what the user changed: the members ..._checked and ..._type that `record` has.
VELMO_EXPORT void SetCloudRecordSetting(const Variant& record);

VELMO_EXPORT bool IsMultiRecordAllDisable(const Variant& record);  // every way to record is locked

// ---- Parts of it ----

VELMO_EXPORT int GetAbilityAutoRecordHostLockValue();  // the type, also when neither 1 nor 3 is on offer
VELMO_EXPORT bool IsAbilityAutoRecordLayoutEnable();   // 3 is on offer; the running meeting may decide by itself

// ---- The running meeting ----

VELMO_EXPORT Variant GetCloudRecordInMeetingSetting();    // members of the same map; empty when it has none
VELMO_EXPORT int GetLookAngleTypeWhenBeginCloudRecord();  // the type; 0 when it has none

}  // namespace velmo_common::utils::record
