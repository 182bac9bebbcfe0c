#pragma once

#include "framework/value.h"

// The preview that may stand before a meeting. Main looper.
namespace velmo_common::utils {

bool IsMeetingPreviewEnable();
bool IsShowMeetingPreview(bool, const base::variant::Variant&);  // always false: this client shows none
// Whether the user comes into a webinar as a panelist, by the meeting item.
bool IsWebinarPanelist(const base::variant::Variant& meeting_item);

}  // namespace velmo_common::utils
