#include "module_api/utils/chat/chat_base_message.h"

#include <ctime>
#include <utility>

#include "framework/models/chat.h"
#include "framework/models/members.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/chat/chat_utils.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/members/member_lookup.h"
#include "module_api/utils/members/member_state.h"
#include "module_api/utils/text/number_text.h"
#include "util/time.h"
#include "utils/chat/message_record.h"
#include "utils/chat/receiver_labels.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;

constexpr int kOwnSenderColor = 0x71F9E51E_id;
constexpr int kSenderColor = 0x8F402C88_id;
constexpr int kRevokedBySelfText = 0xD0ACBDED_id;
constexpr int kRevokedText = 0x7BAF9134_id;

// The "msg_type" of a UI message.
enum MessageType : int32_t { kGroupMessage = 0, kRevokedMessage = 1, kPrivateMessage = 2 };

struct PrivateReceiver {
  std::string name;
  Variant user = VariantMap{};
};

void CopyOptionalFields(const Variant& message, Variant& ui_message) {
  if (message.Has("local_msg_id")) ui_message.Set("msg_id", chat::IdText(message["local_msg_id"]));
  for (const char* key : {"app_id", "app_uid"}) {
    if (message.Has(key)) ui_message.Set(key, message.GetString(key));
  }
  for (const char* key : {"instance_id", "user_type", "role_type"}) {
    if (message.Has(key)) ui_message.Set(key, message.GetInteger(key));
  }
  if (message.Has("av_uid")) ui_message.Set("av_uid", message.GetUint64("av_uid"));
  for (const char* key : {"avatar_info", "group_id", "meeting_id"}) {
    if (message.Has(key)) ui_message.Set(key, message[key]);
  }
}

std::string FormatClockTime(uint64_t timestamp) {
  const std::tm time = util::time::MakeTime(timestamp);
  return NumberToString(time.tm_hour, /*width=*/2) + ":" + NumberToString(time.tm_min, /*width=*/2);
}

// Returns the fields that every UI message has. The receiver line is still empty.
Variant CommonFields(const Variant& message) {
  const int32_t chat_type = message.GetInt32("chat_type");
  return VariantMap{
      {"message_conv_id", message.GetString("message_conv_id")},
      {"message_conv_type", message.GetInt32("message_conv_type")},
      {"self_is_host", member::IsHostWithUserInfo(AskModel<Variant>(models::members::kGetSelf))},
      {"chat_type", chat_type},
      {"layout_type", ChatUtils::ConvertToLayoutType(chat_type)},
      {"is_waiting_room_msg", message.GetInt32("room_type") == chat::kWaitingRoom},
      {"msg_is_self", message.GetBoolean("message_is_from_self")},
      {"message_server_time", message.GetUint64("message_server_time")},
      {"msg_format_time", FormatClockTime(message.GetUint64("message_server_time"))},
      {"message_seq", message.GetUint64("message_seq")},
      {"message_rand", message.GetUint64("message_rand")},
      {"message_status", message.GetInt32("message_status")},
      {"private_chat_label", ""},
      {"msg_receiver", ""},
      {"send_to_label", ""},
      {"receiver_color", 0},
  };
}

// Looks up the other side of a private conversation among the participants.
PrivateReceiver FindPrivateReceiver(const Variant& message, int* receiver_type) {
  const auto peer = AskModel<Variant>(models::chat::kGetConversationPeer, {}, message.GetString("message_conv_id"));
  const std::string unique_id = message.GetString("unique_id");
  if (!(peer.Has("app_uid") && peer.Has("app_id")) && unique_id.empty()) {
    VELMO_LOG(Trace) << "";
    return {};
  }
  *receiver_type = message.GetInt32("receiver_type", *receiver_type);
  const bool is_waiting_room_host = *receiver_type == Chat::kChatReceiverTypeWaitingRoomHost;
  const std::string app_id = peer.GetString("app_id"), app_uid = peer.GetString("app_uid");

  PrivateReceiver receiver{app_uid};
  const auto visit = [&](const Variant& user, bool& found) {
    found = unique_id.empty() ? user.GetString("app_id") == app_id && user.GetString("app_uid") == app_uid
                              : user.GetString("unique_id") == unique_id;
    if (!found) return;
    receiver.name = user.GetString("nickname");
    if (!is_waiting_room_host) receiver.user = user;
  };
  if (is_waiting_room_host) {
    member::EnumInRoomUsers(AskModel<Variant>(models::members::kGetWaitingRoomHosts, VariantArray{}), visit);
  } else {
    member::EnumInMeetingUsers(member::GetUserIndexList(), visit);
  }
  return receiver;
}

std::string SenderName(const Variant& message) {
  const std::string nickname = message.GetString("nickname");
  return nickname.empty() ? message.GetString("message_sender") : nickname;
}

void SetSender(Variant& ui_message, const std::string& name, int receiver_type, bool view_flag) {
  const bool is_self = ui_message.GetBoolean("msg_is_self");
  const bool hidden = is_self && !view_flag && !chat::IsForEveryone(receiver_type);
  const int color = is_self && view_flag ? kOwnSenderColor : kSenderColor;
  ui_message.Set("msg_sender", hidden ? "" : name);
  ui_message.Set("sender_color", hidden ? 0 : framework::Resource::GetInstance()->GetColor(color));
}

}  // namespace

ChatBaseMessage::ChatBaseMessage(int32_t elem_type) : elem_type_(elem_type) {}
ChatBaseMessage::~ChatBaseMessage() = default;

Variant ChatBaseMessage::onParseContent(const Variant& message, Variant& file_info) { return VariantArray{}; }

Variant ChatBaseMessage::BuildUIMessage(const Variant& message, bool view_flag) {
  view_flag_ = view_flag;
  Variant ui_message = CommonFields(message);
  ui_message.Set("sub_type", elem_type_);
  CopyOptionalFields(message, ui_message);

  const int32_t conversation_type = message.GetInt32("message_conv_type");
  int receiver_type = Chat::kChatReceiverTypeNone;
  if (conversation_type == Chat::kChatConversationTypePrivate) {
    ui_message.Set("msg_type", kPrivateMessage);
    receiver_type = Chat::kChatReceiverTypeUser;
    SetPrivateChatUserInfo(ui_message, message, &receiver_type);
  } else {
    if (conversation_type == Chat::kChatConversationTypeGroup) ui_message.Set("msg_type", kGroupMessage);
    ChatUtils::ResolveUIMsgGroupReceiver(message, &ui_message, &receiver_type);
  }
  ui_message.Set("receiver_type", receiver_type);

  const std::string sender_name = SenderName(message);
  SetSender(ui_message, sender_name, receiver_type, view_flag);

  if (message.GetInt32("message_status") == chat::kStatusRevoked) {
    SetRevokedContent(ui_message, sender_name);
  } else {
    Variant file_info = VariantMap{};
    ui_message.Set("msg_content", onParseContent(message, file_info));
    if (message.GetInt32("chat_type") == Chat::kChatElemBizTypeFile) ui_message.Set("file_info", std::move(file_info));
  }
  return ui_message;
}

void ChatBaseMessage::SetPrivateChatUserInfo(Variant& ui_message, const Variant& message, int* receiver_type) {
  PrivateReceiver receiver = message.Has("msg_receiver") && message.Has("private_chat_user_info")
                                 ? PrivateReceiver{message.GetString("msg_receiver"), message["private_chat_user_info"]}
                                 : FindPrivateReceiver(message, receiver_type);
  ui_message.Set("private_chat_user_info", std::move(receiver.user));
  if (message.GetBoolean("message_is_from_self")) chat::SetReceiverLine(ui_message, receiver.name);
  const int label = chat::PrivateTextId(message.GetInt32("room_type"));
  ui_message.Set("private_chat_label", chat::FormatPrivateLabel(GetLocalizedString(label)));
}

void ChatBaseMessage::SetRevokedContent(Variant& ui_message, const std::string& sender_name) {
  const std::string name = ui_message.GetBoolean("msg_is_self") ? GetLocalizedString(kRevokedBySelfText) : sender_name;
  ui_message.Set("msg_type", kRevokedMessage);
  ui_message.Set("msg_content", VariantArray{chat::MakeItem(chat::kTextItem, name + GetLocalizedString(kRevokedText))});
}

}  // namespace velmo
