/*
 * Answers two yes-or-no questions about after-meeting features, one from the UI control
 * configuration and one from a model; both end in false if their source has no answer.
 */
#include "module_api/utils/in_meeting/after_meeting.h"

#include "framework/models/after_meeting.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"

namespace velmo_common::utils {

bool IsAfterMeetingConclusionParticipantRecordEnable() {
  // Only the value 1 turns the record on. The default 0 and any other number leave it off.
  const bool enabled =
      GetUIControlConfigInt("after_meeting", "after_meeting_conclusion_participant_record_enable", 0) == 1;
  VELMO_LOG(Trace) << "[after_meeting]: << after_meeting_conclusion_participant_record_enable =" << enabled;
  return enabled;
}

bool IsAfterMeetingSummaryEnable() {
  Variant enabled;
  if (CallModel(models::after_meeting::kIsSummaryEnabled, Variant::Null(), &enabled)) return enabled.AsBoolean();
  VELMO_LOG(Error) << "get conclusion page switch error!";
  return false;
}

}  // namespace velmo_common::utils
