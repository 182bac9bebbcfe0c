#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// The settings for recording a meeting automatically. Main thread only.
namespace velmo_common::utils::record {

// Writes the state of the settings page into `setting`. Other members of the map are left unchanged.
//
//   enabled                              bool: automatic recording is offered. If false, "checked", "type" and "style"
//                                        are not written.
//   checked                              bool
//   type                                 int32: 1 local, 2 cloud
//   style                                int32: 1 if the page offers a choice of type or of whose arrival starts the
//                                        recording, else 0
//
// For personal accounts:
//   enable_member_or_host_auto_record    bool: the user may choose whose arrival starts the recording
//   member_or_host_auto_record_type      int32: 1 any member, 2 the host. Can be 0 if the user may not choose.
//
// For enterprise accounts, all bool:
//   cloud_record_ability, local_record_ability, auto_start_when_any_member_join, locked
VELMO_EXPORT void GetAutoRecordSettingConfig(Variant& setting);

// Returns whether the user may choose whose arrival starts the recording. Only personal accounts can.
VELMO_EXPORT bool IsAutoRecordEnableMemberOrHostJoinConfigAbility();

}  // namespace velmo_common::utils::record
