#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/in_meeting/stream_count_info.h"

// Queries how many media streams the meeting carries and whether they are being limited. Main thread only.
namespace velmo_common::utils::inmeeting {

// All counts are 0 if they are unavailable.
VELMO_EXPORT StreamCountInfo GetStreamCountInfo();

// Returns whether anyone, including the local user, is sharing a screen or a web page.
VELMO_EXPORT bool IsUserSharing();

VELMO_EXPORT bool IsInHighUsageState();

// Streams are limited whenever usage is high.
VELMO_EXPORT bool IsInStreamLimitState();

// Returns the text that explains the stream limit to the user.
VELMO_EXPORT std::string GetStreamLimitTips();

}  // namespace velmo_common::utils::inmeeting
