#pragma once

#include <string>

#include "module_api/export.h"

// Checks whether the client may send HD video. Main thread only.
namespace velmo_common::utils {

// Returns whether this computer's CPU is good enough for HD video. `machine_list` is a JSON string, or null to use the
// server's list:
//
//   {"support": [CPU name], "unsupport": [CPU name], "frequency_limit": MHz}
//
// "support" takes precedence over "unsupport". A CPU in neither list qualifies if the total frequency of its cores
// reaches "frequency_limit".
VELMO_EXPORT bool IsMachineSupportVideoHD(const char* machine_list);

VELMO_EXPORT bool IsSupport1080pVideoVipEnhance();

// Returns the URL of the help page about HD video.
VELMO_EXPORT std::string GetVideoHdSupportedUrl();

}  // namespace velmo_common::utils
