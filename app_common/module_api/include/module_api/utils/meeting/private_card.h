#pragma once

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Builds the card that describes a private meeting. Main thread only.
namespace velmo_common::utils {

// Writes the card's fields into `info`: "title", "date", "time" ("09:05 - 10:30"), "timezone",
// "formatted_meeting_code", "meeting_code" and "meeting_id". Times are in the meeting's time zone. If that is unknown,
// they are local and "timezone" is empty. `view_model` supplies the localized strings and must not be null.
VELMO_EXPORT void GetPrivateMeetingInfo(framework::UIViewModel* view_model, const Variant& meeting_item, Variant& info);

}  // namespace velmo_common::utils
