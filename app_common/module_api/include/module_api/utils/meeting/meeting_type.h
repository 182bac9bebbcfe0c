#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/types.h"

// What kind of meeting it is, and which of its data are hidden. Where a meeting item is a pointer, null is no meeting.
// Main looper.
namespace velmo_common::utils {

// ---- By the meeting item's "meeting_type_flags" ----

VELMO_EXPORT int64_t GetMeetingTypeFlags();  // of the current meeting; 0 outside one
VELMO_EXPORT bool IsMeetingTrail(uint64_t flags);
VELMO_EXPORT bool IsMeetingTrail(const Variant* meeting_item);
VELMO_EXPORT bool IsMeetingTeamly(uint64_t flags);  // held by the enterprise messaging app
VELMO_EXPORT bool IsMeetingTeamly(const Variant* meeting_item);
VELMO_EXPORT bool IsMeetingSubjectUseDefault(const uint64_t& flags);

namespace webinar {
VELMO_EXPORT bool IsMeetingWebinar();  // Checks the current meeting.
VELMO_EXPORT bool IsMeetingWebinar(const Variant* meeting_item);
VELMO_EXPORT bool IsMeetingWebinar(uint64_t flags);
}  // namespace webinar

// ---- By its other fields ----

VELMO_EXPORT bool IsMeetingRecurring(const Variant* meeting_item);
VELMO_EXPORT bool IsMeetingParloPrivate(const Variant* meeting_item);  // private, of the messaging app
VELMO_EXPORT bool IsMeetingCast(const Variant* meeting_item);
VELMO_EXPORT bool IsMeetingQuickCreate(const Variant* meeting_item);
VELMO_EXPORT bool IsMeetingPmi(const Variant* meeting_item);              // held on a personal meeting code
VELMO_EXPORT bool IsMeetingInternalMeeting(const Variant* meeting_item);  // for members of one organization
VELMO_EXPORT bool IsInternalMeeting(const Variant* meeting_item);         // the same; logs when the item doesn't tell
VELMO_EXPORT bool IsMeetingEnrollNeeded(const Variant& meeting_item);     // who wants to join must enrol first
VELMO_EXPORT bool IsMeetingEnrollNeeded();                                // the current meeting

VELMO_EXPORT std::string GetMeetingTypeStr(const Variant& meeting_item);  // for the user; empty for an ordinary one
// For reports, as "one_time"; "unknown" for other types.
VELMO_EXPORT std::string GetReportMeetingTypeStrWith(const Variant& meeting_item);
VELMO_EXPORT std::string GetMeetingDataReportTypeStr(uint64_t type_flags, velmosdk::kMeetingType meeting_type);

// ---- Hidden data: `mask` is the item's "bit_mask_meeting_info_mask_flag" ----

VELMO_EXPORT bool IsMeetingCodeMask(const unsigned int& mask);  // the code is shown masked
VELMO_EXPORT bool IsMeetingUrlMask(const unsigned int& mask);   // the address isn't shown
VELMO_EXPORT bool IsCurrentMeetingCodeUrlMask();                // both, in the current meeting

// ---- Trial meeting rooms ----

VELMO_EXPORT std::string GetTrailRoomTaskId(int64_t flags);  // empty when there is none
VELMO_EXPORT std::string GetTrailRoomTaskId();               // of the current meeting

}  // namespace velmo_common::utils
