#pragma once

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils {

// Writes what the card of a private meeting shows into `info`: "title", "date", "time" ("09:05 - 10:30"), "timezone",
// "formatted_meeting_code", "meeting_code" and "meeting_id". The times are those of the meeting's time zone; when that
// isn't known they are local, and "timezone" is empty. The view model, which must be given, has the texts. Main looper.
VELMO_EXPORT void GetPrivateMeetingInfo(framework::UIViewModel* view_model, const Variant& meeting_item, Variant& info);

}  // namespace velmo_common::utils
