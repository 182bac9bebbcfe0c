// Decides whether, how and with whom the local user may chat.

#include <cstdint>
#include <optional>

#include "framework/models/chat_policy.h"
#include "framework/models/in_meeting.h"
#include "framework/models/meeting_settings.h"
#include "module_api/utils/chat/chat_utils.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/in_meeting/meeting_settings.h"
#include "module_api/utils/meeting/current_meeting.h"
#include "module_api/utils/meeting/meeting_type.h"
#include "module_api/utils/members/member_state.h"
#include "module_api/utils/system/security_control.h"
#include "utils/chat/local_user.h"
#include "utils/chat/policy_texts.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;

constexpr char kChatAbility[] = "co_ability_chat";
constexpr char kIdeaAbility[] = "meeting-idea-show";

// The "im_type" of a meeting.
enum ImType : int32_t { kUnknownIm = -1, kNoIm = 0, kGroupIm = 1, kPluginIm = 2 };
constexpr int32_t kPluginStateReady = 2;

// The chat policies that FindRefusal() checks.
enum Policy : uint32_t { kPublicChatOnly = 1, kHostsOnly = 2, kNoChat = 3 };

constexpr int kChatOffText = 0x62C5DF56_id;
constexpr int kForbiddenText = 0x32E11271_id;
constexpr int kHostsOnlyText = 0x76B5ACDD_id;

bool ReadMeetingSwitch(models::meeting_settings::Call function, const char* key, bool def) {
  if (!HasModel(ModelOf(function))) VELMO_LOG(Error) << "model invalid";
  return ReadModelAnswer<Variant>(function).GetBoolean(key, def);
}

int32_t ImTypeOf(const Variant& room) {
  if (!room.Has("im_type")) VELMO_LOG(Error) << "invalid im_type!";
  return room.GetInt32("im_type", kUnknownIm);
}

bool IsPluginReady() {
  const auto* plugin = ChatUtils::QueryChatPlugin();
  return plugin && plugin->GetIMState() == kPluginStateReady && plugin->IsIMAvailable();
}

bool IsChatUnderSecurityControl() {
  return security_control::IsUnderSecurityControl(SecurityControl::kControlItemChat);
}

// Returns the id of the text that explains why a private message is refused, or nothing if it is allowed.
std::optional<int> FindRefusal(const Variant& receiver) {
  if (!ChatUtils::IsChatEnable()) return kChatOffText;
  if (chat::IsSelfForbiddenToChat()) return kForbiddenText;
  const uint32_t policy = meetingsettings::GetAllowChatPolicy();
  if (policy == kPublicChatOnly) return chat::kPublicChatOnlyText;
  if (policy == kNoChat) return chat::kNoChatText;
  if (policy == kHostsOnly && !member::IsHostWithUserInfo(receiver)) return kHostsOnlyText;
  return std::nullopt;
}

}  // namespace

// ---- What the meeting supports ----

bool ChatUtils::IsChatEnable() {
  return ReadMeetingSwitch(models::meeting_settings::kGetChatEnable, "chat_enable", true);
}

bool ChatUtils::IsChatSwitchLock() {
  return ReadMeetingSwitch(models::meeting_settings::kGetChatSwitchLock, "chat_switch_lock", false);
}

bool ChatUtils::IsMeetingSupportIM(bool by_im_type) {
  const bool default_value = GetUIControlConfigBool("inmeeting_ability", kChatAbility, true);
  const bool chat_enable = EnableMeetingSettingAbility(kChatAbility, default_value);
  VELMO_LOG(Trace) << " default value = " << default_value << ", chat_enable = " << chat_enable;
  const auto room = ReadModelAnswer<Variant>(models::in_meeting::kGetRoomInfo);
  const int32_t im_type = ImTypeOf(room);

  if (!IsInInternalMeeting()) return true;
  if (by_im_type && im_type != kPluginIm) return chat_enable && im_type != kNoIm && im_type != kUnknownIm;
  if (im_type == kGroupIm && !room.GetString("im_group_id").empty()) return chat_enable;
  return IsPluginReady() && chat_enable;
}

bool ChatUtils::IsMeetingSupportIMFileAndPicture() {
  return ImTypeOf(ReadModelAnswer<Variant>(models::in_meeting::kGetRoomInfo)) != kPluginIm || !IsInInternalMeeting();
}

bool ChatUtils::IsMeetingSupportIMIdea() {
  return EnableMeetingSettingAbility(kIdeaAbility, /*def=*/true) && IsInInternalMeeting();
}

unsigned int ChatUtils::GetWaitingRoomPolicyByMeetingSetttings() {
  return ReadModelAnswer<Variant>(models::meeting_settings::kGetSettings).GetUint32("allow_chat_host_policy");
}

bool ChatUtils::IsNeedShowWaitingRoomAllMemberItem() { return true; }
bool ChatUtils::QueryEnableRedPacket() { return false; }
bool ChatUtils::UIConfigeEnableRedPacket() { return false; }

// ---- What the local user may do ----

bool ChatUtils::IsUnderSecurityForbidChat() {
  return IsChatUnderSecurityControl() &&
         ReadModelAnswer<Variant>(models::chat_policy::kGetSecurityControlAuthority).GetBoolean("disable_chat");
}

void ChatUtils::GetIMAuthorityInfo(Variant& authority) {
  using namespace models::chat_policy;
  const Call function = IsChatUnderSecurityControl()    ? kGetSecurityControlAuthority
                        : chat::IsSelfForbiddenToChat() ? kGetForbiddenUserAuthority
                                                        : kGetAuthority;
  CallModel(function, Variant::Null(), &authority);
}

bool ChatUtils::GetIMDisableChat() {
  Variant authority;
  GetIMAuthorityInfo(authority);
  return authority.GetBoolean("disable_chat");
}

bool ChatUtils::IsAllowPrivateSendMsgToUser(const Variant& receiver, Variant* result) {
  if (webinar::IsMeetingWebinar()) {
    VELMO_LOG(Error) << "not support webinar check";
  } else if (!result) {
    VELMO_LOG(Error) << "result is error";
  } else if (!receiver.IsMap()) {
    VELMO_LOG(Error) << "reciver is error";
  } else if (const std::optional<int> refusal = FindRefusal(receiver)) {
    result->Set("desc_content", GetLocalizedString(*refusal));
  } else {
    return true;
  }
  return false;
}

bool ChatUtils::IsCanSendMsgToWaitingRoom() {
  if (IsWaitingRoom() || IsSelfHost() || IsSelfCoHost()) return true;
  VELMO_LOG(Error) << "not in waitting room and not host, but send msg to waitting room!";
  return false;
}

}  // namespace velmo
