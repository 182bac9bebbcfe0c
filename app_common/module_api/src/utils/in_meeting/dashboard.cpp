/*
 * Decides from server switches and the meeting type whether the dashboard and the rich meeting
 * info are offered, builds the info page's URL and gathers statistics as strings.
 * GenerateStatisticsParams asks about the creator first and the time limit second, because the
 * creator answer decides whether card counts join the limit figures. A model call that fails
 * leaves its keys out of the map instead of failing the whole job.
 */
#include "module_api/utils/in_meeting/dashboard.h"

#include <cstdint>

#include "framework/models/account.h"
#include "framework/models/in_meeting.h"
#include "framework/models/meeting_time_limit.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/identity/local_account.h"
#include "module_api/utils/meeting/current_meeting.h"
#include "module_api/utils/meeting/meeting_type.h"
#include "module_api/utils/web/web_urls.h"
#include "util/time.h"
#include "util/url.h"

namespace velmo_common::utils::meeting_dashboard {
namespace {

constexpr int kOffered = 1, kNotOffered = 2;  // Values of "use_meeting_dashboard".
constexpr int kUnknownAccount = -1;

// The result is negative if `start` is in the future, and "0" if `start` is 0.
std::string SecondsSince(uint64_t start, uint64_t now) {
  // Unsigned subtraction wraps and the cast brings the sign back: start 105 and now 100 give -5.
  // Without the 0 check, an unset start would yield the whole timestamp.
  return start == 0 ? "0" : std::to_string(static_cast<int64_t>(now - start));
}

}  // namespace

bool IsMeetingDashboardEnable() {
  // An internal meeting gets 2 without reading the switch. The default is 1, so a missing switch
  // leaves the dashboard on, while any value other than 1, such as 0, turns it off.
  const int value =
      IsInInternalMeeting() ? kNotOffered : GetUIControlConfigInt("inmeeting", "use_meeting_dashboard", kOffered);
  VELMO_LOG(Trace) << "use_meeting_dashboard = " << value;
  return value == kOffered;
}

bool IsRichMeetingInfoEnable() {
  const bool is_enabled =
      webinar::IsMeetingWebinar() && GetUIControlConfigBool("inmeeting", "webinar_rich_meeting_info_switch", false);
  VELMO_LOG(Trace) << is_enabled;
  return is_enabled;
}

std::string GetRichMeetingInfoUrl() {
  const std::string page = web::GetInmeetingMeetingInfoUrl();
  // Without a page there is no URL to extend, so the meeting ID is not fetched.
  if (page.empty()) return page;
  std::string id;
  GetStrMeetingId(id);
  return page + util::url::AppendQueryParams(page, "meeting_id", id);
}

// Returns true on both paths, so callers have to look for the keys they need.
bool GenerateStatisticsParams(std::map<std::string, std::string>& params) {
  bool is_creator = false;
  Variant creator;
  if (CallModel(models::in_meeting::kGetCreator, Variant::Null(), &creator)) {
    is_creator = creator.GetString("creator_uid") == GetSelfAppUid();
    params["is_creator"] = is_creator ? "1" : "0";
    // A missing type becomes -1, which GetReportAccoutTypeStr turns into an empty string.
    params["meeting_trial_type"] = GetReportAccoutTypeStr(creator.GetInt32("creator_account_type", kUnknownAccount));
  }
  Variant limit;
  if (!CallModel(models::meeting_time_limit::kGetLimitInfo, Variant::Null(), &limit)) return true;
  const uint64_t limit_start = limit.GetUint64("limit_start_time");
  const uint64_t now = util::time::GetServerTimestamp();
  params["limit_time"] = std::to_string(static_cast<int64_t>(limit.GetUint64("limit_end_time") - limit_start));
  params["meeting_duration_time"] = SecondsSince(limit.GetUint64("start_time"), now);
  params["limit_time_used"] = SecondsSince(limit_start, now);
  // `is_creator` is still false if the first call failed, so the card counts are then left out
  // too.
  if (is_creator) {
    const auto plan = ReadModelAnswer<Variant>(models::account::kGetPayPlan);
    params["time_card_nums_used"] = std::to_string(limit.GetInt32("used_promotion_card_num"));
    params["time_card_nums"] = std::to_string(plan.GetUint64("promotion_card_numbers"));
  }
  return true;
}

std::string GetReportAccoutTypeStr(int account_type) {
  switch (account_type) {
    case 0:
      return "trial";
    case 2:
      return "enterprise";
    case 11:
      return "business";
    case 15:
      return "parlo_trial";
    case 17:
      return "pro";
    default:
      return "";
  }
}

}  // namespace velmo_common::utils::meeting_dashboard
