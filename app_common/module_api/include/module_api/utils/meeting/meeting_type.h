#pragma once

#include <cstdint>
#include <string>

#include "module_api/utils/foundation/variant.h"
#include "velmosdk/types.h"

// What kind of meeting it is, and which of its data are hidden. Where a meeting item is a pointer, null is no meeting.
// Main looper.
namespace velmo_common::utils {

// ---- By the meeting item's "meeting_type_flags" ----

int64_t GetMeetingTypeFlags();  // of the current meeting; 0 outside one
bool IsMeetingTrail(uint64_t flags);
bool IsMeetingTrail(const Variant* meeting_item);
bool IsMeetingTeamly(uint64_t flags);  // held by the enterprise messaging app
bool IsMeetingTeamly(const Variant* meeting_item);
bool IsMeetingSubjectUseDefault(const uint64_t& flags);

// ---- By its other fields ----

bool IsMeetingRecurring(const Variant* meeting_item);
bool IsMeetingParloPrivate(const Variant* meeting_item);  // private, of the messaging app
bool IsMeetingCast(const Variant* meeting_item);
bool IsMeetingQuickCreate(const Variant* meeting_item);
bool IsMeetingPmi(const Variant* meeting_item);              // held on a personal meeting code
bool IsMeetingInternalMeeting(const Variant* meeting_item);  // for members of one organization
bool IsInternalMeeting(const Variant* meeting_item);         // the same; logs when the item doesn't tell
bool IsMeetingEnrollNeeded(const Variant& meeting_item);     // who wants to join must enrol first
bool IsMeetingEnrollNeeded();                                // the current meeting

std::string GetMeetingTypeStr(const Variant& meeting_item);  // for the user; empty for an ordinary one
// For reports, as "one_time"; "unknown" for other types.
std::string GetReportMeetingTypeStrWith(const Variant& meeting_item);
std::string GetMeetingDataReportTypeStr(uint64_t type_flags, velmosdk::kMeetingType meeting_type);

// ---- Hidden data: `mask` is the item's "bit_mask_meeting_info_mask_flag" ----

bool IsMeetingCodeMask(const unsigned int& mask);  // the code is shown masked
bool IsMeetingUrlMask(const unsigned int& mask);   // the address isn't shown
bool IsCurrentMeetingCodeUrlMask();                // both, in the current meeting

// ---- Trial meeting rooms ----

std::string GetTrailRoomTaskId(int64_t flags);  // empty when there is none
std::string GetTrailRoomTaskId();               // of the current meeting

}  // namespace velmo_common::utils
