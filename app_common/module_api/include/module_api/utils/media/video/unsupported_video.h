#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Explains why a video feature cannot run on this computer. `info` is {unsupportdesc, type: string}, where "type" is
// the feature's name and "unsupportdesc" is "SystemVersionUnsupported", "DriverUnsupported" or "HardwareUnsupported".
// Both functions return false and write nothing if a pointer is null or "unsupportdesc" is missing.
namespace velmo_common::utils::video {

// Sets "hover_tips", "link_btn_text" and, if a support page can help, "link_url" in `result`. Sets nothing for an
// unknown reason.
VELMO_EXPORT bool GetVideoUnsupportAlertInfo(const Variant* info, Variant* result);

// Replaces `result` with a one-line description. An unknown reason is described as unsupported hardware.
VELMO_EXPORT bool GetVideoUnsupportDesc(const Variant* info, Variant* result);

}  // namespace velmo_common::utils::video
