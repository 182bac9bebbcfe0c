/*
 * Tells who receives the local user's chat messages and what the meeting's chat policy permits.
 * The selected partner lives in the private chat model and is read anew by each query, so nothing
 * is cached here and two calls in a row can see different partners. The permission checks combine
 * that selection or the policy with the local user's role.
 */
#include "module_api/utils/chat/private_chat.h"

#include <cstdint>
#include <utility>

#include "framework/models/members.h"
#include "framework/models/private_chat.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/in_meeting/meeting_settings.h"
#include "module_api/utils/members/member_lookup.h"
#include "module_api/utils/members/member_state.h"
#include "module_api/utils/members/webinar.h"
#include "utils/chat/policy_texts.h"
#include "utils/chat/receiver_labels.h"
#include "utils/foundation/one_of.h"

namespace velmo_common::utils::privatechatrecord {
namespace {

namespace calls = models::private_chat;
using namespace velmo::Chat;
using velmo::chat::kNoChatText;
using velmo::chat::kPublicChatOnlyText;

constexpr int kHostsOnlyText = 0x9FB63A1D_id;

// IsCanChat() uses this list alone. The wording table also gives the no-chat text for policies 8
// and 9, so neither table can be derived from the other.
constexpr uint32_t kPoliciesWithoutChat[] = {3, 7, 10};
// A policy without a row, such as 4, has no wording.
constexpr std::pair<uint32_t, int> kWordingByPolicy[] = {
    {1, kPublicChatOnlyText}, {2, kHostsOnlyText}, {3, kNoChatText}, {5, kPublicChatOnlyText}, {6, kHostsOnlyText},
    {7, kNoChatText},         {8, kNoChatText},    {9, kNoChatText}, {10, kNoChatText},
};

}  // namespace

Variant GetPrivateChatUserInfo() { return ReadModelAnswer<Variant>(calls::kGetPartner); }

void GetPrivateChatUserInfoForAppIdAndAppUid(std::string& app_id, std::string& app_uid) {
  const Variant info = GetPrivateChatUserInfo();
  app_id = info.GetString("app_id");
  app_uid = info.GetString("app_uid");
}

// A null `user` is passed to the model as a null variant.
bool SerPrivateChatUserInfo(const Variant* user) {
  return CallModel(calls::kSetPartner, user ? *user : Variant::Null());
}

// Without a status, the receiver is everyone. If the status is kChatReceiverTypeNone but "app_uid"
// is set, a single user is selected, so the result is kChatReceiverTypeUser.
ChatReceiverType GetChatReceiverType(const Variant& info) {
  if (!info.Has("status")) return kChatReceiverTypeEveryone;
  const auto type = static_cast<ChatReceiverType>(info["status"].AsInt32());
  return type == kChatReceiverTypeNone && !info.GetString("app_uid").empty() ? kChatReceiverTypeUser : type;
}

ChatReceiverType GetChatReceiverType() { return GetChatReceiverType(GetPrivateChatUserInfo()); }

// A user with a "unique_id" is compared by it alone. Only without one do "app_id" and "app_uid"
// decide, and then both must match.
bool IsPrivateChatUser(const Variant& user) {
  const Variant selected = GetPrivateChatUserInfo();
  const auto same = [&](const char* key) { return user.GetString(key) == selected.GetString(key); };
  return user.GetString("unique_id").empty() ? same("app_id") && same("app_uid") : same("unique_id");
}

std::string GetAllMemberDesc() { return GetLocalizedString(velmo::chat::kEveryoneText); }
Variant GetAttendeeHistoryList() { return ReadModelAnswer<Variant>(calls::kGetAttendeeHistory); }

bool UserIsInWaitingRoom(const std::string& user_id) {
  bool found = false;
  member::EnumInRoomUsers(
      ReadModelAnswer<Variant>(models::members::kGetWaitingRoomUsers, VariantArray{}),
      [&](const Variant& user, bool& stop) { found = stop = user.GetString("user_id") == user_id; });
  return found;
}

bool IsAutoSetPrivateChatUserEnable() { return CallModel(calls::kIsAutoSetPartnerEnabled); }
bool IsIMPrivateChatTipsEnable() { return CallModel(calls::kAreImTipsEnabled); }

// Hosts and co-hosts may chat under every policy, so the policy is read only for others.
bool IsCanChat() {
  return member::IsSelfHostOrCoHost() || !IsOneOf(meetingsettings::GetAllowChatPolicy(), kPoliciesWithoutChat);
}

// The one refused case is a webinar attendee who writes to the panelists.
bool IsCanSendImageMessage() {
  return GetChatReceiverType() != kChatReceiverTypePanelists || !webinar::SelfIsAttendee();
}

// Leaves `wording_id` unchanged when it returns false. Policy 5, for example, yields
// kPublicChatOnlyText.
bool GetNotAllowedPrivateChatWordingID(velmo::PrivateChatAuthority::AllowChatPolicy policy, int& wording_id) {
  for (const auto& [row_policy, text_id] : kWordingByPolicy) {
    if (row_policy != policy) continue;
    wording_id = text_id;
    return true;
  }
  return false;
}

}  // namespace velmo_common::utils::privatechatrecord
