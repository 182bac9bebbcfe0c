#pragma once

#include <memory>
#include <string>

#include "framework/context.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/web/derived_urls.h"
#include "velmosdk/meeting_info.h"

// An activity is a public event, such as a conference, on the meeting service's events site. Each of its meetings is
// either a stage or a session, and has "activity_info" in its meeting item. Main thread only.
namespace velmo_common::utils::activity {

// ---- The current meeting. These return false outside a meeting. ----

// Sets `id` and returns whether it is not empty. Leaves it unchanged if the meeting belongs to no activity.
VELMO_EXPORT bool GetActivityId(std::string& id);

VELMO_EXPORT bool IsCurrentMeetingActivity();
VELMO_EXPORT bool IsMeetingActivityStage();
VELMO_EXPORT bool IsMeetingActivitySession();

// These always return false.
VELMO_EXPORT bool IsCurrentMeetingLiveToActivityAvailable();
VELMO_EXPORT bool IsCurrentMeetingLiveToActivityStageAvailable();
VELMO_EXPORT bool IsCurrentMeetingLiveToActivitySessionAvailable();

// ---- Any meeting ----

// Returns false if `meeting_item` is null or the server has turned off activity tags.
VELMO_EXPORT bool IsMeetingActivity(const Variant* meeting_item);

// Returns whether a click on the activity meeting joins it directly. This depends on the user's role in the activity.
VELMO_EXPORT bool IsActivityJumpInMeeting(const Variant* meeting_item);

VELMO_EXPORT bool IsMeetingItemActivity(const velmosdk::MeetingItemInfo& meeting);
VELMO_EXPORT bool IsMeetingListItemActivity(const velmosdk::MeetingListItemInfo& meeting);

// ---- Web pages ----

// These return the full URL of the activity page at `path`, like GetActivityEditUrl().
VELMO_EXPORT std::string GetActivityInviteUrl(const std::string& path);
VELMO_EXPORT std::string GetActivityLiveUrl(const std::string& path);

VELMO_EXPORT std::string GetActivityPayUrl();

// Does not check the host.
VELMO_EXPORT bool IsActivitySquareUrl(const std::string& url);

// Opens `url` in the system's browser, unless the URL asks for the client's web view. A host that was given to
// SetWebHost() replaces the host of `url`.
VELMO_EXPORT void JumpToActivityPayWeb(const std::shared_ptr<const framework::Context>& context,
                                       const std::string& url);

// ---- Server switches ----

// Returns null if the switch is missing or is not valid JSON.
VELMO_EXPORT Variant GetInMeetingChatFromScene();

VELMO_EXPORT int GetMergeActivityCardLimit();
VELMO_EXPORT int GetMergeActivityLoopLimit();
VELMO_EXPORT bool IsMergeActivitySupportLoop();
VELMO_EXPORT bool IsMeetingListSupportActivityTag();
VELMO_EXPORT bool IsMeetingListSupportJumpLobby();
VELMO_EXPORT bool IsAfterMeetingSupportOpenLobby();
VELMO_EXPORT bool IsSupportActivityMeetingShare();

// ---- Analytics ----

// Reports `event` with the type of the current account.
VELMO_EXPORT void ReportActivityPromotionEvent(std::string event);

}  // namespace velmo_common::utils::activity
