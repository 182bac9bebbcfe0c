/*
 * Classifies meetings from three sources: the flag bits in "meeting_type_flags", single-value
 * fields such as "meeting_type", and the mask that hides the code or link. Overloads that take an
 * item extract the field and pass it to the one that tests the bits, so each bit has its meaning
 * in one place. Functions without arguments ask the models about the current meeting. The results
 * serve display texts, report names and the lookup of a trial room task.
 */
#include "module_api/utils/meeting/meeting_type.h"

#include "framework/models/in_meeting.h"
#include "framework/models/trial_room.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/meeting/current_meeting.h"
#include "utils/foundation/one_of.h"
#include "utils/meeting/meeting_item_parts.h"

namespace velmo_common::utils {
namespace {

// Bits of "meeting_type_flags". They are independent, so one meeting can carry several of them.
constexpr uint64_t kWebinarFlag = 0x1;
constexpr uint64_t kTrial = 0x2 | 0x20;  // Either bit is enough.
constexpr uint64_t kTeamly = 0x8;
constexpr uint64_t kDefaultSubject = 0x40 | 0x80;  // Both bits are required.

// Bits of the code and link mask: 1 hides only the code, 2 only the link, and 3 both.
constexpr unsigned int kCodeMasked = 1;
constexpr unsigned int kUrlHidden = 2;

constexpr int kQuickCreate = 1;         // A "create_type" value.
constexpr int kEnrollFirst[] = {1, 3};  // "meeting_admission_type" values.

constexpr int kRecurringText = 0x8AB384EE_id;
constexpr int kPrivateText = 0x888805FB_id;

// Stands in for a field that is absent, so it must differ from each value that Is() is asked to
// compare.
constexpr int kUnknown = -1;

// A null item or a missing field gives false, because the fallback does not equal the wanted
// value.
bool Is(const Variant* item, const char* field, int value) { return item && item->GetInt32(field, kUnknown) == value; }

// A null item counts as having no flags.
uint64_t FlagsOf(const Variant* item) { return item ? item->GetUint64("meeting_type_flags") : 0; }

}  // namespace

// Returns 0 if the meeting cannot be fetched, which callers cannot tell apart from a meeting that
// has no flags.
int64_t GetMeetingTypeFlags() {
  Variant meeting(VariantType::kMap);
  if (!CallModel(models::in_meeting::kGetCurrentMeeting, Variant::Null(), &meeting)) {
    VELMO_LOG(Trace) << "get meeting info failed";
    return 0;
  }
  const Variant& item = meeting.Get("meeting_item");
  // This only logs; the read below takes place either way.
  if (!item.IsMap()) VELMO_LOG(Trace) << "get meeting item failed";
  return item.GetInteger("meeting_type_flags");
}

// True for 0x2, 0x20 or both.
bool IsMeetingTrail(uint64_t flags) { return flags & kTrial; }
bool IsMeetingTrail(const Variant* meeting_item) { return IsMeetingTrail(FlagsOf(meeting_item)); }
bool IsMeetingTeamly(uint64_t flags) { return flags & kTeamly; }
bool IsMeetingTeamly(const Variant* meeting_item) { return IsMeetingTeamly(FlagsOf(meeting_item)); }
// The comparison with the full constant is what requires both bits: 0x40 alone gives false, 0xC0
// gives true. A plain bit test would accept either.
bool IsMeetingSubjectUseDefault(const uint64_t& flags) { return (flags & kDefaultSubject) == kDefaultSubject; }

bool IsMeetingRecurring(const Variant* meeting_item) {
  return Is(meeting_item, "meeting_type", velmosdk::kMeetingTypeRecurring);
}

bool IsMeetingParloPrivate(const Variant* meeting_item) {
  return Is(meeting_item, "meeting_type", velmosdk::kMeetingTypePrivate);
}

bool IsMeetingCast(const Variant* meeting_item) { return Is(meeting_item, "meeting_type", velmosdk::kMeetingTypeCast); }

bool IsMeetingQuickCreate(const Variant* meeting_item) { return Is(meeting_item, "create_type", kQuickCreate); }
// Any personal code marks the meeting as personal; the flags are not consulted.
bool IsMeetingPmi(const Variant* meeting_item) { return meeting_item && !meeting_item->GetString("pmi_code").empty(); }

bool IsMeetingInternalMeeting(const Variant* meeting_item) {
  return Is(meeting_item, "media_set_type", kInternalMeeting);
}

// Tests the same value as IsMeetingInternalMeeting, but logs when the item or the field is
// missing.
bool IsInternalMeeting(const Variant* meeting_item) {
  if (!meeting_item || !meeting_item->Has("media_set_type")) {
    VELMO_LOG(Trace) << "meeting item has no media_set_type";
  }
  // The null test is repeated because the branch above logs without returning.
  return meeting_item && meeting_item->GetInteger("media_set_type") == kInternalMeeting;
}

bool IsMeetingEnrollNeeded(const Variant& meeting_item) {
  // Admission types 1 and 3 require enrolment; 2, for example, does not.
  return IsOneOf(meeting_item.GetInt32("meeting_admission_type"), kEnrollFirst);
}

bool IsMeetingEnrollNeeded() { return IsMeetingEnrollNeeded(GetCurrentMeetingItem()); }

// Only recurring and private meetings have a display text. Callers get an empty string for the
// others and must be ready to show nothing.
std::string GetMeetingTypeStr(const Variant& meeting_item) {
  if (IsMeetingRecurring(&meeting_item)) return GetLocalizedString(kRecurringText);
  return IsMeetingParloPrivate(&meeting_item) ? GetLocalizedString(kPrivateText) : std::string();
}

std::string GetReportMeetingTypeStrWith(const Variant& meeting_item) {
  // A missing type becomes -1, which matches no case in the switch and is reported as "unknown"
  // unless the webinar flag is set.
  const auto type = static_cast<velmosdk::kMeetingType>(meeting_item.GetInt32("meeting_type", kUnknown));
  return GetMeetingDataReportTypeStr(FlagsOf(&meeting_item), type);
}

std::string GetMeetingDataReportTypeStr(uint64_t type_flags, velmosdk::kMeetingType meeting_type) {
  const bool is_recurring = meeting_type == velmosdk::kMeetingTypeRecurring;
  // The webinar flag takes precedence over the type. Flags 0x1 with a recurring type give
  // "webinar_recurring", and with a private type just "webinar".
  if (webinar::IsMeetingWebinar(type_flags)) return is_recurring ? "webinar_recurring" : "webinar";
  // Values outside the listed cases leave the switch and reach the final return.
  switch (meeting_type) {
    case velmosdk::kMeetingTypeOneTime:
      return "one_time";
    case velmosdk::kMeetingTypeRecurring:
      return "recurring";
    case velmosdk::kMeetingTypePrivate:
      return "parlo_private";
    case velmosdk::kMeetingTypeCast:
      return "cast";
  }
  return "unknown";
}

bool IsMeetingCodeMask(const unsigned int& mask) { return mask & kCodeMasked; }
bool IsMeetingUrlMask(const unsigned int& mask) { return mask & kUrlHidden; }

// Needs both bits, so a mask of 3 gives true while 1 or 2 gives false.
bool IsCurrentMeetingCodeUrlMask() {
  const unsigned int mask = GetCurrentMeetingCodeMask();
  return IsMeetingCodeMask(mask) && IsMeetingUrlMask(mask);
}

// The flags are handed to the trial room model, which picks the task from them.
std::string GetTrailRoomTaskId(int64_t flags) {
  const VariantMap parameter{{"meeting_type_flags", flags}};
  return ReadModelAnswer<Variant>(models::trial_room::kGetTaskId, Variant(), parameter).GetString("task_id");
}

std::string GetTrailRoomTaskId() {
  const int64_t flags = GetMeetingTypeFlags();
  // Zero covers both a failed fetch and a meeting without flags; neither leads to a task lookup.
  if (flags != 0) return GetTrailRoomTaskId(flags);
  VELMO_LOG(Trace) << "there is no meeting room.";
  return {};
}

namespace webinar {

// Asks the model about the current meeting, while the overloads below judge only the flags they
// are given.
bool IsMeetingWebinar() { return AskModel<bool>(models::in_meeting::kIsWebinar); }
bool IsMeetingWebinar(uint64_t flags) { return flags & kWebinarFlag; }
bool IsMeetingWebinar(const Variant* meeting_item) {
  return meeting_item && IsMeetingWebinar(meeting_item->GetUint64("meeting_type_flags"));
}

}  // namespace webinar
}  // namespace velmo_common::utils
