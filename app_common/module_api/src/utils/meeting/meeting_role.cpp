/*
 * Decides whether a user is the host, an appointed host or the creator of a meeting, working on
 * the variant maps that describe items and users. The host check first compares unique ids and
 * falls back to the pair of uid and app id only if one of those ids is missing. Creator and
 * appointed host checks use the pair alone. Missing data leads to false, and most such cases are
 * logged to help trace a refused role.
 */
#include "module_api/utils/meeting/meeting_role.h"

#include <algorithm>
#include <optional>

#include "framework/models/in_meeting.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/identity/local_account.h"

namespace velmo_common::utils {
namespace {

// Identifies an account. The uid is unique only within its app id.
struct Account {
  std::string app_uid, app_id;

  // Half an account counts as unknown, because a uid without its app id could belong to several
  // people.
  bool IsKnown() const { return !app_uid.empty() && !app_id.empty(); }
  // Uid "7" in app "1" and uid "7" in app "2" are different accounts.
  bool operator==(const Account& other) const { return app_uid == other.app_uid && app_id == other.app_id; }
};

Account UserOf(const Variant& user) { return {user.GetString("app_uid"), user.GetString("app_id")}; }
Account HostOf(const Variant& item) { return {item.GetString("host_uid"), item.GetString("host_appid")}; }
Account CreatorOf(const Variant& item) { return {item.GetString("creator_uid"), item.GetString("creator_appid")}; }

std::string DescribeHost(const Account& host) {
  return "host_uid is = " + host.app_uid + ", host_appid = " + host.app_id;
}

std::string DescribeCreator(const Account& creator) {
  return "creator_uid is = " + creator.app_uid + ", creator_appid = " + creator.app_id;
}

// Logs the incomplete account, so call it only where a missing user id is worth an error entry.
bool IsKnownUser(const Account& user) {
  if (user.IsKnown()) return true;
  VELMO_LOG(Error) << "user_app_uid is = " << user.app_uid << ", user_app_id = " << user.app_id;
  return false;
}

// Returns nullopt if either unique id is missing, in which case the caller must compare accounts.
std::optional<bool> IsHostByUniqueId(const Variant& item, const std::string& unique_id) {
  const std::string host = item.GetString("host_unique_id");
  VELMO_LOG(Trace) << "host_unique_id = " << host << ", user_unique_id = " << unique_id;
  // An empty result means "cannot tell" and differs from false: ids "a" and "b" give false, while
  // "a" and an empty id give no answer.
  if (host.empty() || unique_id.empty()) return std::nullopt;
  return host == unique_id;
}

}  // namespace

// Null pointers give false without a log entry.
bool IsMeetingHost(const Variant* meeting_item, const Variant* user) {
  if (!meeting_item || !user) return false;
  // The condition tests whether there is an answer, not whether it is true. A mismatch of unique
  // ids is therefore final, and the accounts are not compared afterwards, even if they would
  // match.
  if (const auto known = IsHostByUniqueId(*meeting_item, user->GetString("unique_id"))) return *known;
  const Account host = HostOf(*meeting_item);
  if (!host.IsKnown()) {
    VELMO_LOG(Error) << DescribeHost(host);
    return false;
  }
  // A known host can never equal an incomplete user, so the first check does not change the
  // result. It is there for its log entry and must stay on the left to be run.
  return IsKnownUser(UserOf(*user)) && host == UserOf(*user);
}

// Same decision as the overload above for callers that hold the ids as separate strings. An
// incomplete user account simply fails the comparison here, without a log entry.
bool IsMeetingHost(const Variant* meeting_item, const std::string& app_uid, const std::string& app_id,
                   const std::string& unique_id) {
  if (!meeting_item) return false;
  if (const auto known = IsHostByUniqueId(*meeting_item, unique_id)) return *known;
  const Account host = HostOf(*meeting_item);
  if (host.IsKnown()) return host == Account{app_uid, app_id};
  VELMO_LOG(Notice) << DescribeHost(host);
  return false;
}

// Compares accounts only; a unique id in the user map plays no part.
bool IsMeetingCreator(const Variant* meeting_item, const Variant* user) {
  if (!meeting_item || !user) return false;
  const Account creator = CreatorOf(*meeting_item);
  if (!creator.IsKnown()) {
    VELMO_LOG(Error) << DescribeCreator(creator);
    return false;
  }
  return IsKnownUser(UserOf(*user)) && creator == UserOf(*user);
}

// Checks the creator against the local account instead of a given user.
bool IsMeetingCreator(const Variant* meeting_item) {
  if (!meeting_item) return false;
  const Account creator = CreatorOf(*meeting_item);
  if (creator.IsKnown()) return IsSelf(creator.app_uid, creator.app_id);
  VELMO_LOG(Notice) << DescribeCreator(creator);
  return false;
}

// False also when the current meeting cannot be fetched. The call must come first, since it fills
// the map that the second operand reads.
bool IsMeetingCreator() {
  Variant meeting(VariantType::kMap);
  return CallModel(models::in_meeting::kGetCurrentMeeting, Variant::Null(), &meeting) &&
         IsMeetingCreator(&meeting.Get("meeting_item"));
}

// Looks for the account among the appointed hosts of the item. An empty list gives false, and the
// main host is not considered unless listed.
bool IsMeetingAppointedHost(const Variant* meeting_item, const std::string& app_uid, const std::string& app_id) {
  if (!meeting_item) return false;
  const VariantArray& hosts = meeting_item->Get("appointed_host_list").AsArray();
  return std::any_of(hosts.begin(), hosts.end(), [&](const Variant& host) {
    return UserOf(host) == Account{app_uid, app_id};
  });
}

}  // namespace velmo_common::utils
