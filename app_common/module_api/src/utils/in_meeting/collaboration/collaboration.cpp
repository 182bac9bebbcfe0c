/*
 * Reads the state of an app collaboration, chooses its title, and lets a host end it. The state
 * lives in the collaboration model and is requested again by each query, so two calls in a row may
 * see different collaborations. The model also holds the id of the app being prepared, which the
 * last two functions read and write.
 */
#include "module_api/utils/in_meeting/collaboration/collaboration.h"

#include <optional>

#include "base/json.h"
#include "framework/models/collaboration.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/members/member_lookup.h"
#include "module_api/utils/members/member_state.h"
#include "module_api/utils/members/webinar.h"
#include "module_api/utils/sidebar/sidebar_app_info.h"
#include "utils/foundation/p2p_call.h"

namespace velmo_common::utils::collaboration {
namespace {

namespace calls = models::collaboration;

constexpr int kDefaultTitle = 0xEC6115B0_id;
constexpr char kTitleKey[] = "use_together_display";
constexpr int kClosedByHost = 1;

// Returns nullopt if the model gives no answer, so that callers can choose their own fallback.
std::optional<Variant> GetCollaboration() {
  Variant record;
  if (!CallModel(calls::kGetCollaboration, Variant::Null(), &record)) return std::nullopt;
  return record;
}

std::string TitleOrDefault(const std::string& title) {
  return title.empty() ? GetLocalizedString(kDefaultTitle) : title;
}

}  // namespace

bool IsInCollaboration() { return CallModel(calls::kIsRunning); }
bool IsJoinedInCollaboration() { return CallModel(calls::kIsJoined); }

bool IsOpenAppInCollaboration(const std::string& open_app_id) {
  return CallModel(calls::kIsAppInCollaboration, VariantMap{{"open_app_id", open_app_id}});
}

bool CollaborationNotificationVisible() { return CallModel(calls::kIsNotificationVisible); }

velmosdk::SessionState GetCurrentCollaborationState() {
  const auto record = GetCollaboration();
  if (!record) VELMO_LOG(Trace) << "[collaboration]: get GetSessionState param error";
  // Without a record the result is the state whose value is 0, which callers cannot tell from a
  // record that holds 0.
  return static_cast<velmosdk::SessionState>(record ? record->GetInt32("state") : 0);
}

bool IsSelfStarterInCollaboration() {
  const auto record = GetCollaboration();
  if (!record) VELMO_LOG(Trace) << "[collaboration]: get IsSelfStarter param error";
  return record && record->GetBoolean("is_self_starter");
}

bool IsUserStarter(const std::string& unique_id) {
  const auto record = GetCollaboration();
  // An empty id matches nobody. Without that check, it could equal the empty "unique_id" of a
  // record that lacks one.
  return record && !unique_id.empty() && record->GetString("unique_id") == unique_id;
}

std::string GetCurrentCollaborationTitle() {
  const std::string id = ReadModelMap(calls::kGetCollaboration).GetString("open_app_id");
  const Variant title = sidebar::GetSidebarAppInfoValueByAppIdAndKey(id, kTitleKey);
  if (!title.IsString()) VELMO_LOG(Error) << "get app use_together_display failed! open_app_id = " << id;
  return TitleOrDefault(title.AsStr());
}

std::string GetOpenAppCollaborationTitle(const Variant& app_info) {
  return TitleOrDefault(app_info.GetString(kTitleKey));
}

// True for a host or co-host while a collaboration started by someone else is running, provided
// that the starter is not a host. If the starter's member information cannot be found, the answer
// is false.
bool CanMuteWebAppCollaborationByHost() {
  if (!webinar::SelfIsCoHost() && !webinar::SelfIsHost()) return false;
  if (!IsInCollaboration() || IsSelfStarterInCollaboration()) return false;
  const auto record = GetCollaboration();
  Variant starter;
  return record && member::GetUserInfoByAppUid(record->GetString("app_uid"), starter) &&
         !member::IsHostWithUserInfo(starter);
}

bool CloseWebAppCollaborationByHost(const uint64_t& user_id) {
  base::json::JsonValue content;
  content.Set("__collaboration_deactive_reason", kClosedByHost);
  // The reason travels as JSON text inside "content", not as a nested map.
  return CallModelP2P(calls::kEndCollaboration, user_id, VariantMap{{"content", content.ToStyledString()}});
}

std::string OpenAppIdWhenCollaborationPrepare() { return ReadModelAnswer<std::string>(calls::kGetPreparingAppId); }

// An empty id means that no app is being prepared; OpenClosedApp() passes one after a failed
// opening.
bool UpdateOpenAppIdWhenCollaborationPrepare(const std::string& open_app_id) {
  return CallModel(calls::kSetPreparingAppId, open_app_id);
}

}  // namespace velmo_common::utils::collaboration
