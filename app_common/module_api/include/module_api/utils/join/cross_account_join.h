#pragma once

#include <memory>

#include "framework/context.h"
#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils::join {

// Joins a meeting that belongs to another of the user's organizations, by switching to that account first. If the
// switch would interrupt a meeting or a quick recording, an alert asks for confirmation. If the user has entered or
// left a meeting by the time they confirm, or is joining or switching rooms, the join starts over, which may show a new
// alert.
//
// `params` is {corp_id, meeting_code, meeting_id, invite_id: string, cross_account_type: int32}. Unlike in a meeting
// item, "meeting_id" is decimal text. The type is 1 for an incoming call, 2 for a booked meeting and 3 for a meeting
// that is about to start. Does nothing if `params` or `view_model` is null. Main thread only.
VELMO_EXPORT void PrepareJoinCrossAccountMeeting(const Variant* params, framework::UIViewModel* view_model,
                                                 std::shared_ptr<const framework::Context> context);

}  // namespace velmo_common::utils::join
