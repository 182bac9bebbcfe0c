// Names the receiver of a message and of the chat input.

#include <string>

#include "module_api/framework/resource.h"
#include "module_api/utils/chat/chat_utils.h"
#include "module_api/utils/chat/private_chat.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "utils/chat/message_record.h"
#include "utils/chat/receiver_labels.h"

namespace velmo {
namespace {

using namespace Chat;
using velmo_common::utils::GetLocalizedString;

constexpr int kReceiverColor = 0x5D8BBA51_id;
constexpr int kWaitingRoomText = 0xE3A3F4BD_id;
constexpr int kPanelistsText = 0xC55EBC03_id;
constexpr int kSideRoomText = 0x151743C0_id;

// One row of a lookup table. The first row with a matching type wins, so a type should appear only
// once in each table.
struct ReceiverText {
  int receiver_type;
  int text;
};

// The names of groups on a message.
constexpr ReceiverText kGroupLabels[] = {
    {kChatReceiverTypeWaitingRoom, kWaitingRoomText},
    {kChatReceiverTypePanelists, kPanelistsText},
    {kChatReceiverTypeSideRoom, kSideRoomText},
};

// The names of groups in the chat input.
constexpr ReceiverText kInputNames[] = {
    {kChatReceiverTypeEveryone, chat::kEveryoneText}, {kChatReceiverTypeWaitingRoom, 0x3C909CD6_id},
    {kChatReceiverTypePanelists, kPanelistsText},     {kChatReceiverTypeWholeAudience, 0x31297F2E_id},
    {kChatReceiverTypeSideRoom, kSideRoomText},
};

// The hints that the chat input shows beside the name of a single user.
constexpr ReceiverText kInputHints[] = {
    {kChatReceiverTypeUser, chat::kPrivateText},
    {kChatReceiverTypeWaitingUser, chat::kWaitingRoomPrivateText},
    {kChatReceiverTypeWaitingRoomHost, chat::kPrivateText},
};

// Returns null if the table has no text for the type.
template <size_t size>
const int* FindText(const ReceiverText (&table)[size], int receiver_type) {
  // The result points into the table itself. That works because the tables here are constants that
  // live as long as the program; a table local to a function would leave the pointer dangling.
  for (const ReceiverText& row : table) {
    if (row.receiver_type == receiver_type) return &row.text;
  }
  return nullptr;
}

void SetUIMsgGroupReceiver(Variant* receiver, int name_id) {
  chat::SetReceiverLine(*receiver, GetLocalizedString(name_id));
}

// Returns whether the receiver type alone determines the label.
bool ResolveUIMsgReceiverByType(const Variant& message, Variant* receiver, int* receiver_type) {
  const int type = message.GetInt32("receiver_type");
  // Without a type in the message the caller's value stays as it is, so a caller can set a default
  // beforehand.
  if (receiver_type && type != kChatReceiverTypeNone) *receiver_type = type;
  const int* label = FindText(kGroupLabels, type);
  if (label) SetUIMsgGroupReceiver(receiver, *label);
  // A message for everyone counts as resolved but gets no label, so the receiver line is not
  // written for it.
  return label || chat::IsForEveryone(type);
}

}  // namespace

// Sets the label, the color and the name together, so a message never shows a name without the
// text in front of it. Other members of `ui_message` are not touched.
void chat::SetReceiverLine(Variant& ui_message, const std::string& name) {
  ui_message.Set("send_to_label", GetLocalizedString(kSendToText));
  ui_message.Set("receiver_color", framework::Resource::GetInstance()->GetColor(kReceiverColor));
  ui_message.Set("msg_receiver", name);
}

void ChatUtils::ResolveUIMsgGroupReceiver(const Variant& message, Variant* receiver, int* receiver_type) {
  if (!receiver) {
    VELMO_LOG(Error) << "invalid param";
    return;
  }
  // The type stored in the message takes precedence. The room is only consulted if that type
  // decides nothing.
  if (ResolveUIMsgReceiverByType(message, receiver, receiver_type)) return;
  if (message.GetInt32("message_conv_type") != kChatConversationTypeGroup) return;

  // A message without a room type reads as kNoRoom and therefore leaves at the next line without a
  // label.
  const int32_t room_type = message.GetInt32("room_type", chat::kNoRoom);
  if (room_type != chat::kWaitingRoom && room_type != chat::kSideRoom) return;
  const int type = room_type == chat::kWaitingRoom ? kChatReceiverTypeWaitingRoom : kChatReceiverTypeSideRoom;
  if (receiver_type) *receiver_type = type;
  // The pointer is used without a test because kGroupLabels has a row for both types that can get
  // here. Removing either row would make this a null dereference.
  SetUIMsgGroupReceiver(receiver, *FindText(kGroupLabels, type));
}

// Describes the receiver currently selected for the chat input, not that of a message. A group
// gets its fixed name and no hint, while a single user gets the nickname and a hint.
void ChatUtils::GetReceiverNameAndHint(Variant& receiver) {
  namespace private_chat = velmo_common::utils::privatechatrecord;
  const Variant selection = private_chat::GetPrivateChatUserInfo();
  const int type = private_chat::GetChatReceiverType(selection);
  std::string name, hint;
  // No type is in both tables, so it does not matter which one is searched first.
  if (const int* group_name = FindText(kInputNames, type)) {
    name = GetLocalizedString(*group_name);
  } else if (const int* user_hint = FindText(kInputHints, type)) {
    name = selection.GetString("nickname");
    hint = GetLocalizedString(*user_hint);
  } else if (type == kChatReceiverTypeNone) {
    VELMO_LOG(Error) << "";
  }
  // The three members are set in every case, so a type without a text clears the name and hint of
  // an earlier selection.
  receiver.Set("chat_receiver_name", name);
  receiver.Set("chat_receiver_hint", hint);
  receiver.Set("chat_receiver_type", type);
}

// All checks come before the first change, so `message` is untouched whenever the result is false.
bool ChatUtils::SetReceiver(const std::string& unused, ChatConversationType conversation_type, const Variant& user,
                            Variant* message) {
  if (conversation_type != kChatConversationTypePrivate) return false;
  if (!user.Has("nickname") || !user.Has("app_id") || !user.Has("app_uid")) return false;
  // With a null `message` the call only checks whether the user could be a private receiver.
  if (!message) return true;
  if (!message->IsMap() && !message->IsNull()) return false;
  message->Set("msg_receiver", user.GetString("nickname"));
  message->Set("private_chat_user_info", user);
  return true;
}

}  // namespace velmo
