#pragma once

#include <string>

#include "module_api/export.h"

// Who may send high-definition video. Main looper.
namespace velmo_common::utils {

// Whether this computer may: one on the list's "support" always, one on its "unsupport" never, others by the power of
// their processor. The list is a JSON text: {support, unsupport: [processor's name], frequency_limit: MHz of all
// cores}. Null stands for the server's list.
VELMO_EXPORT bool IsMachineSupportVideoHD(const char* machine_list);
VELMO_EXPORT bool IsSupport1080pVideoVipEnhance();

VELMO_EXPORT std::string GetVideoHdSupportedUrl();  // the help page about it

}  // namespace velmo_common::utils
