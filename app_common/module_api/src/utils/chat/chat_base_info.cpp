// Builds the header that the chat list shows above a cached message.

#include <string>
#include <utility>

#include "framework/models/members.h"
#include "module_api/utils/chat/chat_utils.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/meeting/current_meeting.h"
#include "module_api/utils/meeting/nickname_avatar.h"
#include "module_api/utils/members/member_state.h"
#include "utils/chat/message_record.h"
#include "utils/chat/receiver_labels.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;
using framework::StatefulViewModel;
using TypedBizModel::ChatCacheMessage::InMeetingInfo;
using TypedBizModel::ChatCacheMessage::MessageInfo;

// These strings, not the names of the constants, are the keys that end up in `base_info`, so
// changing one changes the output.
constexpr char kMsgId[] = "ChatMsgBaseInfoFields_kStringBaseInfoMsgId";
constexpr char kMsgStatus[] = "ChatMsgBaseInfoFields_kIntegerBaseInfoMsgStatus";
constexpr char kTime[] = "ChatMsgBaseInfoFields_kStringBaseInfoTime";
constexpr char kIsFromSelf[] = "ChatMsgBaseInfoFields_kBooleanBaseInfoIsFromSelf";
constexpr char kTipsText[] = "ChatMsgBaseInfoFields_kStringBaseInfoTipsText";
constexpr char kIsTargetedMsg[] = "ChatMsgBaseInfoFields_kBooleanBaseInfoIsTargetedMsg";
constexpr char kTargetedFirstUsername[] = "ChatMsgBaseInfoFields_kStringBaseInfoTargetedFirstUsername";
constexpr char kTargetedSayToMultiPerson[] = "ChatMsgBaseInfoFields_kStringBaseInfoTargetedSayToMultiPerson";
constexpr char kMyselfSendTo[] = "ChatMsgBaseInfoFields_kStringBaseInfoMyselfSendTo";
constexpr char kReceiverName[] = "ChatMsgBaseInfoFields_kStringBaseInfoReceiverName";
constexpr char kSendTo[] = "ChatMsgBaseInfoFields_kStringBaseInfoSendTo";
constexpr char kSay[] = "ChatMsgBaseInfoFields_kStringBaseInfoSay";
constexpr char kSayToMe[] = "ChatMsgBaseInfoFields_kStringBaseInfoSayToMe";
constexpr char kPrivateLabel[] = "ChatMsgBaseInfoFields_kStringBaseInfoPrivateLabel";
constexpr char kNickName[] = "ChatMsgBaseInfoFields_kStringBaseInfoNickName";
constexpr char kAvatarInfo[] = "ChatMsgBaseInfoFields_kStringBaseInfoAvatarInfo";
constexpr char kMoreOptBtnTips[] = "ChatMsgBaseInfoFields_kStringBaseInfoMoreOptBtnTips";

constexpr int kMyselfSendToText = 0x2E4538DC_id;
constexpr int kSayText = 0x3403542E_id;
constexpr int kSayToMeText = 0x3C9E19EC_id;
constexpr int kSayToSeveralFormat = 0x64D1DEFA_id;
constexpr int kMoreOptionsText = 0x32B45737_id;

void ConvertMessageBaseFields(const MessageInfo& message, Variant& base_info) {
  base_info.Set(kMsgId, message.GetMsgId());
  base_info.Set(kMsgStatus, message.GetMessageStatus());
  base_info.Set(kTime, message.GetMsgFormatTime());
  base_info.Set(kIsFromSelf, message.GetIsFromSelf());
  base_info.Set(kIsTargetedMsg, message.GetIsTargetedMsg());
  // Without tips the key is not written at all, so a map that is filled a second time keeps its
  // earlier tips.
  if (const std::string tips = message.GetChatTips(); !tips.empty()) base_info.Set(kTipsText, tips);
}

// ---- Receiver ----

void ConvertTargetedMessage(const StatefulViewModel* view_model, const Variant& targets, Variant& base_info) {
  // Writes the targeted fields and kMyselfSendTo, whoever sent the message. The other receiver
  // fields are not cleared on this path.
  base_info.Set(kTargetedFirstUsername, targets.GetString("targeted_first_username"));
  base_info.Set(
      kTargetedSayToMultiPerson,
      view_model->FormatString(kSayToSeveralFormat).Arg("count", targets.GetUint32("targeted_user_cnt")).Str());
  base_info.Set(kMyselfSendTo, view_model->GetLocalizedString(kMyselfSendToText));
}

// Blanks the texts that vary with the kind of receiver, so that a path which sets some of them
// leaves no older text in the rest.
void ClearReceiverFields(Variant& base_info) {
  for (const char* key : {kReceiverName, kSendTo, kMyselfSendTo, kSay, kSayToMe}) base_info.Set(key, "");
}

// Returns the receiver type that the group implies.
int ConvertGroupReceiver(int32_t conversation_type, int32_t room_type, int32_t receiver_type, Variant& base_info) {
  const Variant query =
      VariantMap{{"message_conv_type", conversation_type}, {"room_type", room_type}, {"receiver_type", receiver_type}};
  // Both are passed by pointer for the resolver to fill. The starting values, an empty map and
  // kChatReceiverTypeNone, hold if it leaves them alone.
  Variant group = VariantMap{};
  int resolved_type = Chat::kChatReceiverTypeNone;
  ChatUtils::ResolveUIMsgGroupReceiver(query, &group, &resolved_type);
  // Has to come before the two calls below, since it blanks the same keys.
  ClearReceiverFields(base_info);
  base_info.Set(kReceiverName, group.GetString("msg_receiver"));
  base_info.Set(kSendTo, group.GetString("send_to_label"));
  return resolved_type;
}

// The user's own messages to a group may carry a receiver without a name.
bool IsOwnGroupMessage(const MessageInfo& message) {
  // HasReceiverType() is tested as well, so that a message without a receiver type is not taken
  // for one that states kChatReceiverTypeNone.
  const InMeetingInfo meeting = message.GetInMeetingInfo();
  const int32_t type = meeting.GetReceiverType();
  return message.GetIsFromSelf() && !message.GetMsgReceiver().Has("nickname") && meeting.HasReceiverType() &&
         (type == Chat::kChatReceiverTypePanelists || type == Chat::kChatReceiverTypeNone);
}

void ConvertOwnPrivateMessage(const StatefulViewModel* view_model, const MessageInfo& message, Variant& base_info) {
  const Variant receiver = message.GetMsgReceiver();
  // IsOwnGroupMessage has already taken out the messages expected to lack a nickname, so a gap
  // here is logged. The fields are written all the same.
  if (!receiver.Has("nickname"))
    VELMO_LOG(Warning) << "<IM> receiver info not found nickname with msg_id=" << message.GetMsgId();
  base_info.Set(kReceiverName, receiver.GetString("nickname"));
  base_info.Set(kSendTo, view_model->GetLocalizedString(chat::kSendToText));
  base_info.Set(kMyselfSendTo, view_model->GetLocalizedString(kMyselfSendToText));
  base_info.Set(kSay, view_model->GetLocalizedString(kSayText));
}

// Handles a message with a receiver as private unless IsOwnGroupMessage says otherwise. The caller
// presets `*receiver_type` to kChatReceiverTypeUser, and one case below changes it.
void ConvertMessageWithReceiver(const StatefulViewModel* view_model, const MessageInfo& message, Variant& base_info,
                                int* receiver_type) {
  const InMeetingInfo meeting = message.GetInMeetingInfo();
  if (IsOwnGroupMessage(message)) {
    // The type that the group implies is dropped here, and the caller's preset stands unless the
    // next test changes it.
    ConvertGroupReceiver(Chat::kChatConversationTypeGroup, chat::kNoRoom, meeting.GetReceiverType(), base_info);
    // With kChatReceiverTypeNone, ConvertMessageInfoToBaseInfo names the sender even though the
    // message is the user's own. A message to the panelists keeps the preset.
    if (ChatUtils::ShowCardMessageFromSelf() && meeting.GetReceiverType() == Chat::kChatReceiverTypeNone)
      *receiver_type = Chat::kChatReceiverTypeNone;
    return;
  }
  ClearReceiverFields(base_info);
  if (message.GetIsFromSelf()) {
    ConvertOwnPrivateMessage(view_model, message, base_info);
  } else {
    // For a message from someone else, the other receiver texts stay blank from the clearing
    // above.
    base_info.Set(kSayToMe, view_model->GetLocalizedString(kSayToMeText));
  }
  // Both directions get the private label, worded according to the room type.
  const int label = chat::PrivateTextId(meeting.GetRoomType());
  base_info.Set(kPrivateLabel, chat::FormatPrivateLabel(view_model->GetLocalizedString(label)));
}

// Writes the fields that describe the receiver, and returns its type.
int ConvertReceiver(const StatefulViewModel* view_model, const MessageInfo& message, Variant& base_info) {
  // The order of the tests decides: a targeted message is handled as such even if it also has a
  // receiver. One flagged as targeted but without its details falls through to the cases below.
  if (message.GetIsTargetedMsg() && message.HasTargetedMsgInfo()) {
    ConvertTargetedMessage(view_model, message.GetTargetedMsgInfo(), base_info);
    return Chat::kChatReceiverTypeNone;
  }
  if (message.HasMsgReceiver()) {
    int receiver_type = Chat::kChatReceiverTypeUser;
    ConvertMessageWithReceiver(view_model, message, base_info, &receiver_type);
    return receiver_type;
  }
  const InMeetingInfo meeting = message.GetInMeetingInfo();
  // A missing conversation type counts as a group, and a missing room type as no room.
  return ConvertGroupReceiver(message.HasConvType() ? message.GetConvType() : Chat::kChatConversationTypeGroup,
                              meeting.HasRoomType() ? meeting.GetRoomType() : chat::kNoRoom, meeting.GetReceiverType(),
                              base_info);
}

// ---- Sender ----

std::string QueryDisplayName(const Variant& sender) {
  // The unique id is preferred. The pair of app id and app uid identifies the sender only when the
  // unique id is empty.
  const std::string unique_id = sender.GetString("unique_id");
  const Variant query =
      unique_id.empty() ? VariantMap{{"app_id", sender.GetString("app_id")}, {"app_uid", sender.GetString("app_uid")}}
                        : VariantMap{{"unique_id", unique_id}};
  return ReadModelAnswer<Variant>(models::members::kGetDisplayName, {}, query).AsStr();
}

void ConvertMessageWithSender(const MessageInfo& message, Variant& base_info) {
  const Variant sender = message.GetMsgSender();
  VELMO_LOG(Trace) << "message sender: unique_id=" << sender.GetString("unique_id")
                   << ", app_id=" << sender.GetString("app_id") << ", app_uid=" << sender.GetString("app_uid");
  // In an anonymous meeting, a host or co-host is shown the name the members model returns. In
  // other cases the nickname carried by the message is used.
  const bool use_display_name = IsMeetingAnonymous() && member::IsSelfHostOrCoHost();
  base_info.Set(kNickName, use_display_name ? QueryDisplayName(sender) : sender.GetString("nickname"));
}

void BuildAvatarInfoWithSender(const MessageInfo& message, Variant& base_info) {
  const Variant sender = message.GetMsgSender();
  Variant avatar;
  for (const char* key : {"instance_id", "user_type", "avatar_type", "user_district", "role_type"})
    avatar.Set(key, sender[key]);
  VELMO_LOG(Trace) << avatar.ToString();  // The token and the name are added afterwards to keep them out of the log.

  // Reads back the name that ConvertMessageInfoToBaseInfo has just written, so that has to be
  // settled first. If it was left empty, as for some of the user's own messages, the avatar is
  // built from the sender's nickname.
  const std::string shown_name = base_info.GetString(kNickName);
  avatar.Set("avatar_token", sender["avatar_token"]);
  avatar.Set("avatar_name", GetNicknameAvatar(shown_name.empty() ? sender.GetString("nickname") : shown_name));
  base_info.Set(kAvatarInfo, std::move(avatar));
}

}  // namespace

// The steps depend on each other: the receiver type decides whether the sender is named, and the
// avatar is built from that name.
void ChatUtils::ConvertMessageInfoToBaseInfo(const StatefulViewModel* view_model, const MessageInfo& message,
                                             Variant& base_info) {
  ConvertMessageBaseFields(message, base_info);
  const int receiver_type = ConvertReceiver(view_model, message, base_info);
  // Matters for the user's own messages only. One that is targeted, or whose type is for everyone,
  // shows the sender's name, while a message from someone else shows it whenever a sender is
  // present.
  const bool names_own_sender = receiver_type == Chat::kChatReceiverTypeNone || chat::IsForEveryone(receiver_type);
  if (message.HasMsgSender() && (!message.GetIsFromSelf() || names_own_sender)) {
    ConvertMessageWithSender(message, base_info);
  } else {
    // Written even when empty, so that no earlier name remains and the avatar step falls back to
    // the sender's nickname.
    base_info.Set(kNickName, "");
  }
  BuildAvatarInfoWithSender(message, base_info);
  base_info.Set(kMoreOptBtnTips, view_model->GetLocalizedString(kMoreOptionsText));
}

bool ChatUtils::ShowCardMessageFromSelf() {
  // True is the default passed for the switch. It affects the user's own messages that
  // IsOwnGroupMessage accepts with kChatReceiverTypeNone.
  return GetUIControlConfigBool("inmeeting", "show_card_message_from_self", true);
}

// Chat types and layout types share their numbers, so the value passes through unchanged.
int ChatUtils::ConvertToLayoutType(int chat_type) { return chat_type; }

}  // namespace velmo
