#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Decides whether to show a preview before joining a meeting. Main thread only.
namespace velmo_common::utils {

VELMO_EXPORT bool IsMeetingPreviewEnable();

// Always returns false, because this client shows no preview.
VELMO_EXPORT bool IsShowMeetingPreview(bool, const Variant&);

// Returns whether the meeting is a webinar that the user joins as a panelist, co-host or host.
VELMO_EXPORT bool IsWebinarPanelist(const Variant& meeting_item);

}  // namespace velmo_common::utils
