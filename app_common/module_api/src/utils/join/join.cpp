/*
 * Helps the join flow decide whether a join may go on, and turns its outcomes into errors, stages,
 * titles and report properties. It keeps no state: what it needs comes from the arguments or is
 * asked from the models at the time of the call. Refusals found in a meeting item are passed to
 * the login model, while the remaining helpers mostly translate values for the caller. Join stages
 * and join errors are converted from SDK steps and meeting states by range check and table lookup.
 */
#include "module_api/utils/join/join.h"

#include "framework/models/in_meeting.h"
#include "framework/models/login.h"
#include "framework/models/room_switch.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/identity/local_account.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "module_api/utils/meeting/meeting_item.h"
#include "utils/foundation/p2p_call.h"

namespace velmo_common::utils::join {
namespace {

namespace in_meeting = models::in_meeting;
namespace login = models::login;

// Steps run from 0 to this value. Raising it requires matching Room::JoinStage values, since the
// conversion below is plain addition.
constexpr int kLastStep = 3;
constexpr uint32_t kRejectedByCorporation = 1, kRejected = 3;  // Values of "join_rejected_type".

// The meeting states that prevent joining, and the error for each.
constexpr struct {
  int64_t state;
  int32_t error;
  int message;
} kNotJoinable[] = {{1, 22, 0xA9AB4A9C_id}, {3, 21, 0xDAE59E96_id}};

int GetRetryDialogTitleId(int reason) {
  switch (reason) {
    case 1001:
      return 0x5BFD93E1_id;
    case 1002:
    case 1003:
      return 0x81687FAE_id;
    default:
      return 0x57EE9C54_id;
  }
}

// Translates the model's role number into the code used in reports. Role 3 splits by account type,
// and an unknown role is reported like a personal account, as "3".
std::string GetAccountRole() {
  switch (AskModel<int>(login::kGetAccountRole)) {
    case 1:
      return "1";
    case 2:
      return "8";
    case 3:
      return IsAccountPersonal() ? "3" : "2";
    default:
      return "3";
  }
}

}  // namespace

// Returns true if the meeting item refuses the join, after telling the login model so. For any
// type other than the two handled here it returns false without side effects.
bool PreCheckMeetingItemLimitBeforeJoin(const Variant& meeting_item, framework::UIViewModel* view_model,
                                        std::function<void()>&& corporation_rejects) {
  const uint32_t type = meeting_item.GetUint32("join_rejected_type");
  VELMO_LOG(Trace) << "join_rejected_type: " << type;
  const std::string id = std::to_string(meeting_item.GetUint64("meeting_id"));
  switch (type) {
    case kRejectedByCorporation:
      CallModelP2P(login::kCorporationJoinRejected, framework::SubscriberKey(view_model),
                   VariantMap{{"meeting_id", id}, {"corp_id", meeting_item.GetString("creator_appid")}});
      // Runs for a corporation's refusal only, after the model has been told. The callback is
      // optional.
      if (corporation_rejects) corporation_rejects();
      return true;
    case kRejected:
      CallModelP2P(login::kJoinRejected, framework::SubscriberKey(view_model), VariantMap{{"meeting_id", id}});
      return true;
    default:
      return false;
  }
}

void LeaveMeetingIfNeeded(velmosdk::LeaveMeetingReasonCode reason) {
  // A join still in progress does not count as being in a meeting, so it is not ended here.
  if (!inmeeting::IsInMeeting(/*include_joining=*/false)) return;
  VELMO_LOG(Trace) << "leave meeting";
  CallModel(in_meeting::kLeaveMeeting, VariantMap{{"reason_code", reason}});
}

bool IsRoomSwitching() { return AskModel<bool>(models::room_switch::kIsSwitching); }
int64_t GetJoinFrom() { return AskModel<Variant>(in_meeting::kGetJoinSource).GetInteger("join_from"); }

Variant GetJoinResultFromQueryMeetingResult(const Variant* query_result) {
  // A null result counts as state 0, which is not in the table, so it yields error 0 and an empty
  // message. State 1 yields error 22, and state 3 yields 21.
  const int64_t state = query_result ? query_result->Get("meeting_item").GetInteger("state") : 0;
  for (const auto& meeting : kNotJoinable) {
    if (meeting.state == state) {
      return VariantMap{{"error", meeting.error}, {"error_msg", GetLocalizedString(meeting.message)}};
    }
  }
  return VariantMap{{"error", 0}, {"error_msg", ""}};
}

velmo::Room::JoinStage ConvertSDKJoinStepToJoinStage(velmosdk::MeetingJoinResult::Step step) {
  // The check must come before the cast, because a step outside 0 to 3 would produce a stage that
  // does not belong to a join step.
  if (step < 0 || step > kLastStep) {
    VELMO_LOG(Error) << "illegal join step: " << step;
    return velmo::Room::kJoinStageNone;
  }
  // Step 0 becomes kJoinStageFirstStep and step 3 the value three after it, so the stages must be
  // consecutive and in the order of the steps.
  return static_cast<velmo::Room::JoinStage>(velmo::Room::kJoinStageFirstStep + step);
}

std::string GetJoinFailureRetryDialogTitle(velmosdk::JoinMeetingReason reason) {
  return GetLocalizedString(GetRetryDialogTitleId(reason));
}

// The local account's role and ids are always included. The creator's ids are added only if the
// item is a map.
std::map<std::string, std::string> GetJoinAlertReportParam(const Variant* meeting_item) {
  std::map<std::string, std::string> properties{
      {"account_role", GetAccountRole()}, {"corp_id", GetSelfAppId()}, {"uid", GetSelfAppUid()}};
  if (meeting_item && meeting_item->IsMap()) {
    properties["creator_uid"] = meeting_item->GetString("creator_uid");
    properties["creator_corp_id"] = meeting_item->GetString("creator_appid");
  }
  return properties;
}

std::string LogNecessaryMeetingItem(const Variant* meeting_item) {
  return MeetingItemForLog(meeting_item ? *meeting_item : Variant::Null(),
                           {"appointed_host_list", "si_member_list", "action_menu", "invite_list", "periods"});
}

}  // namespace velmo_common::utils::join
