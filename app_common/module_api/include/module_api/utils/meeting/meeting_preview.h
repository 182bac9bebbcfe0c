#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// The preview that may stand before a meeting. Main looper.
namespace velmo_common::utils {

VELMO_EXPORT bool IsMeetingPreviewEnable();
VELMO_EXPORT bool IsShowMeetingPreview(bool, const Variant&);  // always false: this client shows none
// Whether the user comes into a webinar as a panelist, by the meeting item.
VELMO_EXPORT bool IsWebinarPanelist(const Variant& meeting_item);

}  // namespace velmo_common::utils
