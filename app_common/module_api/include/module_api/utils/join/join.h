#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/types.h"

namespace velmo::Room {
enum JoinStage : int32_t { kJoinStageNone = 0, kJoinStageFirstStep = 3 };  // up to 6: the platform's steps 0 to 3
}

// The way into a meeting, and out of it. Main looper.
namespace velmo_common::utils::join {

// True when the service rejects the local user for this meeting: the login module takes over, with `view_model`, and
// the caller must not join. `corporation_rejects`, which may be empty, runs when the creator's corporation is the
// reason.
VELMO_EXPORT bool PreCheckMeetingItemLimitBeforeJoin(const Variant& meeting_item, framework::UIViewModel* view_model,
                                                     std::function<void()>&& corporation_rejects);
VELMO_EXPORT void LeaveMeetingIfNeeded(velmosdk::LeaveMeetingReasonCode reason);
VELMO_EXPORT bool IsRoomSwitching();  // on the way from one room into another
VELMO_EXPORT int64_t GetJoinFrom();   // what brought the user into the running meeting; 0 when unknown

// {error: int32, error_msg: text}: whether a meeting that was asked for can be joined, and 0 when it can.
VELMO_EXPORT Variant GetJoinResultFromQueryMeetingResult(const Variant* answer);
VELMO_EXPORT velmo::Room::JoinStage ConvertSDKJoinStepToJoinStage(velmosdk::MeetingJoinResult::Step step);
VELMO_EXPORT std::string GetJoinFailureRetryDialogTitle(velmosdk::JoinMeetingReason reason);

// ---- For reports and the log. The item may be null ----

// Who was hindered by an alert, and with an item, who created the meeting.
VELMO_EXPORT std::map<std::string, std::string> GetJoinAlertReportParam(const Variant* meeting_item);
VELMO_EXPORT std::string LogNecessaryMeetingItem(const Variant* meeting_item);  // without secrets and long lists

}  // namespace velmo_common::utils::join
