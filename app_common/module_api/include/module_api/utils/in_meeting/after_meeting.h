#pragma once

#include "module_api/export.h"

// Switches of the pages that follow a meeting. Both default to false. Main thread only.
namespace velmo_common::utils {

VELMO_EXPORT bool IsAfterMeetingConclusionParticipantRecordEnable();
VELMO_EXPORT bool IsAfterMeetingSummaryEnable();

}  // namespace velmo_common::utils
