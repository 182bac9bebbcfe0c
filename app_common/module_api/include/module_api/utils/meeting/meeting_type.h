#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/types.h"

// Classifies meetings, and checks whether a meeting hides its code or URL. Predicates that take a pointer return false
// for null. Main thread only.
namespace velmo_common::utils {

// ---- Based on the meeting item's "meeting_type_flags" ----

// Returns the flags of the current meeting, or 0 outside a meeting.
VELMO_EXPORT int64_t GetMeetingTypeFlags();

// These return whether it is a trial meeting.
VELMO_EXPORT bool IsMeetingTrail(uint64_t flags);
VELMO_EXPORT bool IsMeetingTrail(const Variant* meeting_item);

// These return whether the meeting belongs to Teamly.
VELMO_EXPORT bool IsMeetingTeamly(uint64_t flags);
VELMO_EXPORT bool IsMeetingTeamly(const Variant* meeting_item);

VELMO_EXPORT bool IsMeetingSubjectUseDefault(const uint64_t& flags);

namespace webinar {

// Checks the current meeting.
VELMO_EXPORT bool IsMeetingWebinar();

VELMO_EXPORT bool IsMeetingWebinar(const Variant* meeting_item);
VELMO_EXPORT bool IsMeetingWebinar(uint64_t flags);

}  // namespace webinar

// ---- Based on other fields of the meeting item ----

VELMO_EXPORT bool IsMeetingRecurring(const Variant* meeting_item);

// Returns whether it is a private Parlo meeting.
VELMO_EXPORT bool IsMeetingParloPrivate(const Variant* meeting_item);

VELMO_EXPORT bool IsMeetingCast(const Variant* meeting_item);
VELMO_EXPORT bool IsMeetingQuickCreate(const Variant* meeting_item);

// Returns whether the meeting uses a personal meeting code.
VELMO_EXPORT bool IsMeetingPmi(const Variant* meeting_item);

// Returns whether the meeting is restricted to members of one organization.
VELMO_EXPORT bool IsMeetingInternalMeeting(const Variant* meeting_item);

// Like IsMeetingInternalMeeting(), but reads "media_set_type" as 64 bits, and logs if it is missing.
VELMO_EXPORT bool IsInternalMeeting(const Variant* meeting_item);

// Returns whether participants must enroll before they join.
VELMO_EXPORT bool IsMeetingEnrollNeeded(const Variant& meeting_item);

// Checks the current meeting.
VELMO_EXPORT bool IsMeetingEnrollNeeded();

// Returns a localized label for a recurring or private meeting, and an empty string for any other.
VELMO_EXPORT std::string GetMeetingTypeStr(const Variant& meeting_item);

// These return the type's name for analytics, such as "one_time", or "unknown" if the type is not recognized.
VELMO_EXPORT std::string GetReportMeetingTypeStrWith(const Variant& meeting_item);
VELMO_EXPORT std::string GetMeetingDataReportTypeStr(uint64_t type_flags, velmosdk::kMeetingType meeting_type);

// ---- Masking. `mask` is the meeting item's "bit_mask_meeting_info_mask_flag". ----

// Returns whether the code is partly replaced with '*' for display.
VELMO_EXPORT bool IsMeetingCodeMask(const unsigned int& mask);

// Returns whether the URL is hidden.
VELMO_EXPORT bool IsMeetingUrlMask(const unsigned int& mask);

// Returns whether the current meeting both masks its code and hides its URL.
VELMO_EXPORT bool IsCurrentMeetingCodeUrlMask();

// ---- Trial meeting rooms ----

// Asks the trial-room model which task belongs to meetings whose "meeting_type_flags" are `flags`. Returns the task's
// id, or an empty string if the model names none.
VELMO_EXPORT std::string GetTrailRoomTaskId(int64_t flags);

// Like the above, for the current meeting. Returns an empty string if its flags are 0, as they are outside a meeting.
VELMO_EXPORT std::string GetTrailRoomTaskId();

}  // namespace velmo_common::utils
