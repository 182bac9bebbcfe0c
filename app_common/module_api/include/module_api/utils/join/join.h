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

// Stages 3 to 6 correspond to the SDK's join steps 0 to 3.
enum JoinStage : int32_t { kJoinStageNone = 0, kJoinStageFirstStep = 3 };

}  // namespace velmo::Room

// Helpers for joining and leaving a meeting. Main thread only.
namespace velmo_common::utils::join {

// Returns true if the server rejects the local user for this meeting. In that case the login module handles the
// rejection on behalf of `view_model`, and the caller must not join. `corporation_rejects` is called if the meeting
// creator's corporation is the reason. It may be empty.
VELMO_EXPORT bool PreCheckMeetingItemLimitBeforeJoin(const Variant& meeting_item, framework::UIViewModel* view_model,
                                                     std::function<void()>&& corporation_rejects);

// Does not cancel a join in progress.
VELMO_EXPORT void LeaveMeetingIfNeeded(velmosdk::LeaveMeetingReasonCode reason);

// Returns whether the user is moving from one room to another.
VELMO_EXPORT bool IsRoomSwitching();

// Returns the "join_from" code that says how the user entered the current meeting, or 0 if it is unknown.
VELMO_EXPORT int64_t GetJoinFrom();

// Checks whether the meeting in a query result can be joined. Returns {error: int32, error_msg: string}, where "error"
// is 0 if it can. It is also 0 if there is no "meeting_item", so check first that the query succeeded.
VELMO_EXPORT Variant GetJoinResultFromQueryMeetingResult(const Variant* query_result);

VELMO_EXPORT velmo::Room::JoinStage ConvertSDKJoinStepToJoinStage(velmosdk::MeetingJoinResult::Step step);
VELMO_EXPORT std::string GetJoinFailureRetryDialogTitle(velmosdk::JoinMeetingReason reason);

// ---- Analytics and logging. `meeting_item` may be null. ----

// Returns the analytics properties for an alert that blocks a join. They identify the local user and, if there is an
// item, the meeting's creator.
VELMO_EXPORT std::map<std::string, std::string> GetJoinAlertReportParam(const Variant* meeting_item);

// Formats the item for the log, without secrets and long lists.
VELMO_EXPORT std::string LogNecessaryMeetingItem(const Variant* meeting_item);

}  // namespace velmo_common::utils::join
