// Prepares received messages for the rest of the chat code.

#include <algorithm>
#include <cstdint>
#include <string>
#include <utility>

#include "base/json.h"
#include "framework/models/in_meeting_chat.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/chat/chat_utils.h"
#include "module_api/utils/foundation/branding.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/identity/local_account.h"
#include "utils/chat/message_record.h"
#include "utils/foundation/one_of.h"

namespace velmo {
namespace {

using namespace Chat;
using namespace velmo_common::utils;
using base::json::JsonValue;

constexpr int kOwnRedPacketFormat = 0xACC0A67A_id;
constexpr int kRedPacketFormat = 0x7B3BFB20_id;

constexpr uint64_t kSystemElements[] = {chat::kSystemElement, chat::kSystemElement2};
constexpr ChatElemBizType kRedPackets[] = {kChatElemBizTypeRedPacket, kChatElemBizTypeRedPacket2};
constexpr ChatElemBizType kReceipts[] = {kChatElemBizTypeRedPacketReceipt, kChatElemBizTypeRedPacketReceipt2};
constexpr ChatElemBizType kTypesWithText[] = {kChatElemBizTypeText, kChatElemBizTypeBusinessText,
                                              kChatElemBizTypeTextWithFaces};
// A leading text element in these messages is only meant for clients that cannot show them.
constexpr ChatElemBizType kTypesWithFallbackText[] = {kChatElemBizTypeFace, kChatElemBizTypeImage,
                                                      kChatElemBizTypeBusinessCard};

// Returns whether the message has elements left. Sets `last_type` to the type of each element in turn.
bool FilterElements(Variant& message, int& last_type) {
  if (!message.Get("message_elem_array").IsArray()) {
    VELMO_LOG(Notice) << "<IM> message is invalid";
    return false;
  }
  VariantArray& elements = chat::ElementsOf(message);
  VariantArray kept;
  for (Variant& element : elements) {
    const uint64_t type = element.GetUint64("elem_type");
    last_type = static_cast<int>(type);
    if (type == chat::kCustomElement) message.Set("nickname", element.GetString("custom_elem_data"));
    if (!IsOneOf(type, kSystemElements)) kept.push_back(std::move(element));
  }
  elements = std::move(kept);
  return !elements.empty();
}

// JsonValue has no unsigned accessor, but keeps all 64 bits.
uint64_t AsUnsigned(const JsonValue& json) { return static_cast<uint64_t>(json.AsInteger()); }

void CopyRouting(const JsonValue& json, Variant& message) {
  if (json.Contain("group_id")) message.Set("group_id", json["group_id"].AsString());
  message.Set("face_type", json["face_type"].AsString());
  for (const char* key : {"room_type", "receiver_type"}) message.Set(key, json[key].AsInteger());
}

void CopySender(const JsonValue& json, Variant& message) {
  std::string app_id = json["app_id"].AsString();
  if (app_id.empty()) app_id = std::to_string(json["app_id"].AsInteger());
  const std::string app_uid = json["app_uid"].AsString();
  message.Set("app_id", app_id);
  message.Set("app_uid", app_uid);
  message.Set("suuid", app_id + "_" + app_uid);
  for (const char* key : {"instance_id", "user_type", "role_type"}) message.Set(key, json[key].AsInteger());
  message.Set("av_uid", AsUnsigned(json["av_uid"]));

  const JsonValue avatar = json["sender_info"];
  if (!avatar.IsObject()) return;
  for (const char* key : {"user_district", "avatar_type"}) message.Set(key, avatar[key].AsInteger());
  message.Set("avatar_token", avatar["avatar_token"].AsString());
}

void CopyControlInfo(const JsonValue& json, Variant& message) {
  const JsonValue control = json["chat_control_info"];
  if (!control.IsObject()) return;
  Variant info;
  for (const char* key : {"app_id", "app_uid"}) info.Set(key, control[key].AsString());
  for (const char* key : {"client_time", "message_time"}) info.Set(key, control[key].AsInteger());
  for (const char* key : {"message_seq", "message_rand"}) info.Set(key, AsUnsigned(control[key]));
  message.Set("chat_control_info", std::move(info));
}

void ApplyChatType(const JsonValue& json, Variant& message) {
  const auto type = static_cast<ChatElemBizType>(json["chat_type"].AsInteger());
  VariantArray& elements = chat::ElementsOf(message);
  if (ChatUtils::IsRedPacketType(type)) ChatUtils::ChangeRedPacketDefaultText(elements);
  if (!ChatUtils::IsSupportMsg(type)) return;
  if (IsOneOf(type, kTypesWithFallbackText) && chat::TypeOf(elements.front()) == chat::kTextElement)
    elements.erase(elements.begin());
  message.Set("group_id", json["group_id"].AsString());
  message.Set("chat_type", type);
  message.Set("layout_type", type);
}

bool IsOwnRedPacket(const Variant& element) {
  JsonValue packet;
  if (!chat::ParseJsonField(element, "custom_elem_data", packet)) return false;
  const JsonValue sender = packet["sender_info"];
  return sender["app_id"].AsString() == GetSelfAppId() && sender["app_uid"].AsString() == GetSelfAppUid();
}

// Asks the in-meeting chat module for the text of a tip. Returns an empty string if it has none.
std::string QueryBusinessTip(const Variant& tip) {
  const int32_t type = tip.GetInt32("biz_type");
  const auto result = ReadModelAnswer<Variant>(models::in_meeting_chat::kGetBusinessTip, {}, tip);
  if (!result.Has("biz_type") || !result.Has("content")) return "";
  if (result.GetInt32("biz_type") == type) return result.GetString("content");
  VELMO_LOG(Error) << "parse biz_type error: " << result.GetInt32("biz_type");
  return "";
}

}  // namespace

int ChatUtils::FilterSystemMessage(Variant& messages) {
  if (!messages.IsArray()) {
    VELMO_LOG(Notice) << "<IM> receive message not array: type=" << static_cast<int>(messages.type())
                      << ", size=" << messages.Size();
    return -1;
  }
  int last_type = chat::kSystemElement2;
  VariantArray kept;
  for (Variant& message : messages.AsArray()) {
    if (FilterElements(message, last_type)) kept.push_back(std::move(message));
  }
  messages.AsArray() = std::move(kept);
  return last_type;
}

void ChatUtils::FindRealMessage(Variant* message) {
  if (!message || chat::ElementsOf(*message).empty()) return;
  message->Set("chat_type", kChatElemBizTypeText);
  if (std::string meeting_id, media_room_id; GetMeetingInfo(meeting_id, media_room_id))
    message->Set("media_room_id", media_room_id);

  const Variant& last = chat::ElementsOf(*message).back();
  if (!chat::IsCustomElement(last)) return;
  if (message->Has("nickname") && message->GetString("nickname").empty())
    message->Set("nickname", last.GetString("custom_elem_data"));

  JsonValue json;
  if (!chat::ParseJsonField(last, "custom_elem_desc", json)) return;
  CopyRouting(json, *message);
  CopySender(json, *message);
  CopyControlInfo(json, *message);
  ApplyChatType(json, *message);
}

void ChatUtils::ChangeRedPacketDefaultText(VariantArray& elements) {
  if (elements.size() < 2) return;
  const int format = IsOwnRedPacket(elements[1]) ? kOwnRedPacketFormat : kRedPacketFormat;
  framework::StringFormatter text(framework::StringProvider::GetString(format));
  elements[0].Set("text_elem_content", text.Arg("app_name", context::GetAppName()).Str());
}

std::string ChatUtils::GetMsgBusinessTipContent(const VariantArray& elements) {
  const auto element = std::find_if(elements.begin(), elements.end(), chat::IsCustomElement);
  if (element == elements.end()) return "";
  Variant tip = Variant::FromJsonStr(element->GetString("custom_elem_ext"));
  if (!tip.IsMap()) return "";

  std::string content = QueryBusinessTip(tip);
  if (content.empty() && tip.Has("default_content")) {
    VELMO_LOG(Trace) << "get default content ";
    content = tip.GetString("default_content");
  }
  VELMO_LOG(Trace) << "content size: " << content.size();
  return content;
}

bool ChatUtils::IsRedPacketType(ChatElemBizType type) { return IsOneOf(type, kRedPackets); }
bool ChatUtils::IsRedPacketReceiptType(ChatElemBizType type) { return IsOneOf(type, kReceipts); }

bool ChatUtils::IsRedPacketOrReceiptType(ChatElemBizType type) {
  return IsRedPacketOrReceiptType(static_cast<int>(type));
}

bool ChatUtils::IsRedPacketOrReceiptType(int type) { return IsOneOf(type, kRedPackets) || IsOneOf(type, kReceipts); }

bool ChatUtils::IsSupportMsg(ChatElemBizType type) {
  return IsOneOf(type, kTypesWithText) || IsOneOf(type, kTypesWithFallbackText);
}

}  // namespace velmo
