#include "module_api/utils/promotion/activity.h"

#include <optional>

#include "base/analytics.h"
#include "framework/models/in_meeting.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/web/open_web_page.h"
#include "module_api/utils/web/web_urls.h"
#include "utils/foundation/one_of.h"
#include "utils/identity/account_types.h"
#include "utils/web/main_host.h"

namespace velmo_common::utils::activity {
namespace {

constexpr char kGroup[] = "activity";
constexpr int kDefaultMergeLimit = 10;

// Values of "activity_type".
constexpr int kStage = 1;
constexpr int kSession = 2;

// Values of "user_role", and the meeting state in which the conditional role joins directly.
constexpr int kRolesThatJoinDirectly[] = {2, 4};
constexpr int kConditionalRole = 3;
constexpr int kJoinableState = 2;

// Returns the "activity_info" of the current meeting, if it has one.
std::optional<Variant> GetActivityInfo() {
  Variant meeting = VariantMap{};
  if (!CallModel(models::in_meeting::kGetCurrentMeeting, Variant::Null(), &meeting)) {
    VELMO_LOG(Error) << "get current meeting item failed, please ensure that you are in a meeting";
    return std::nullopt;
  }
  const Variant& item = meeting["meeting_item"];
  if (!item.Has("activity_info")) return std::nullopt;
  return item["activity_info"];
}

bool HasActivityType(int type) {
  const auto info = GetActivityInfo();
  return info && info->GetInt32("activity_type") == type;
}

}  // namespace

bool GetActivityId(std::string& id) {
  const auto info = GetActivityInfo();
  if (!info) return false;
  id = info->GetString("activity_id");
  return !id.empty();
}

bool IsCurrentMeetingActivity() { return CallModel(models::in_meeting::kIsInMeeting) && GetActivityInfo(); }
bool IsMeetingActivityStage() { return HasActivityType(kStage); }
bool IsMeetingActivitySession() { return HasActivityType(kSession); }

bool IsCurrentMeetingLiveToActivityAvailable() { return false; }
bool IsCurrentMeetingLiveToActivityStageAvailable() { return false; }
bool IsCurrentMeetingLiveToActivitySessionAvailable() { return false; }

bool IsMeetingActivity(const Variant* meeting_item) {
  return meeting_item && meeting_item->Has("activity_info") && IsMeetingListSupportActivityTag();
}

bool IsActivityJumpInMeeting(const Variant* meeting_item) {
  if (!IsMeetingActivity(meeting_item)) return false;
  const int role = meeting_item->Get("activity_info").GetInt32("user_role");
  return IsOneOf(role, kRolesThatJoinDirectly) ||
         (role == kConditionalRole && meeting_item->GetInt32("state") == kJoinableState);
}

bool IsMeetingItemActivity(const velmosdk::MeetingItemInfo& meeting) { return !meeting.activity.activity_id.empty(); }

bool IsMeetingListItemActivity(const velmosdk::MeetingListItemInfo& meeting) {
  return !meeting.activity.activity_id.empty();
}

std::string GetActivityInviteUrl(const std::string& path) { return GetActivityEditUrl(path); }
std::string GetActivityLiveUrl(const std::string& path) { return GetActivityEditUrl(path); }

std::string GetActivityPayUrl() {
  const std::string def = web::OnMainHost("/events-place/service-order");
  return web::ReviseWebUrl(web::GetUIControlConfigString(kGroup, "activity_vip_pay_url", def));
}

bool IsActivitySquareUrl(const std::string& url) { return url.find("events-lobby/square") != std::string::npos; }

void JumpToActivityPayWeb(const std::shared_ptr<const framework::Context>& context, const std::string& url) {
  velmo::OpenWebPage(web::ReviseWebUrl(url), context, /*inside=*/false);
}

Variant GetInMeetingChatFromScene() {
  return Variant::FromJsonStr(web::GetUIControlConfigString(kGroup, "inmeeting_chat_from_scene", ""));
}

int GetMergeActivityCardLimit() {
  return GetUIControlConfigInt(kGroup, "meeting_list_activity_merge_card_count", kDefaultMergeLimit);
}

int GetMergeActivityLoopLimit() {
  return GetUIControlConfigInt(kGroup, "meeting_list_activity_merge_loop_count", kDefaultMergeLimit);
}

bool IsMergeActivitySupportLoop() {
  return GetUIControlConfigBool(kGroup, "meeting_list_activity_merge_loop_switch", false);
}

bool IsMeetingListSupportActivityTag() {
  return GetUIControlConfigBool(kGroup, "is_meeting_list_support_activity_tag", true);
}

bool IsMeetingListSupportJumpLobby() {
  return GetUIControlConfigBool(kGroup, "is_meeting_list_support_jump_lobby", false);
}

bool IsAfterMeetingSupportOpenLobby() {
  return GetUIControlConfigBool(kGroup, "is_after_meeting_support_open_lobby", false);
}

bool IsSupportActivityMeetingShare() { return GetUIControlConfigInt(kGroup, "support_activity_meeting_share", 1) == 1; }

void ReportActivityPromotionEvent(std::string event) {
  const int account_type = AskAccountType().value_or(kFreeAccountType);
  base::analytics::LogEventWithProperty(event, "type_ticket_buyers_uid", std::to_string(account_type));
}

}  // namespace velmo_common::utils::activity
