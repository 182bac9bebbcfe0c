#include "module_api/utils/chat/chat_message_tools.h"

#include <string_view>
#include <utility>

#include "module_api/utils/chat/chat_file_message.h"
#include "module_api/utils/chat/chat_image_message.h"
#include "module_api/utils/chat/chat_notice_message.h"
#include "module_api/utils/chat/chat_open_app_message.h"
#include "module_api/utils/chat/chat_types.h"
#include "module_api/utils/foundation/log.h"
#include "utils/chat/message_record.h"

namespace velmo {
namespace {

std::unique_ptr<ChatBaseMessage> CreateForChatType(int chat_type) {
  switch (chat_type) {
    case Chat::kChatElemBizTypeText:
      return std::make_unique<ChatBaseMessage>(chat::kTextElement);
    case Chat::kChatElemBizTypeImage:
      return std::make_unique<ChatImageMessage>();
    case Chat::kChatElemBizTypeNotice:
      return std::make_unique<ChatNoticeMessage>();
    case Chat::kChatElemBizTypeOpenApp:
      return std::make_unique<ChatOpenAppMessage>();
    case Chat::kChatElemBizTypeFile:
      return std::make_unique<ChatFileMessage>();
    default:
      VELMO_LOG(Error) << " unsupported chat_type: " << chat_type;
      return nullptr;
  }
}

}  // namespace

ChatMessageTools::Registry ChatMessageTools::message_map_;
ChatMessageTools::Registry ChatMessageTools::chat_type_to_message_map_;

Variant ChatMessageTools::ConvertToUIMsg(int chat_type, const Variant& message, bool view_flag) {
  if (ChatBaseMessage* kind = GetMessageWith(chat_type)) return kind->BuildUIMessage(message, view_flag);
  VELMO_LOG(Trace) << "ConvertToUIMsg error: chat_type =" << chat_type;
  return Variant();
}

Variant ChatMessageTools::toUIMsg(int elem_type, const Variant& message, bool view_flag) {
  if (ChatBaseMessage* kind = Get(elem_type)) return kind->BuildUIMessage(message, view_flag);
  VELMO_LOG(Trace) << "toUIMsg error: elem_type =" << elem_type;
  return Variant();
}

Variant ChatMessageTools::ParseContent(int chat_type, const Variant& message) {
  ChatBaseMessage* kind = GetMessageWith(chat_type);
  Variant file_info = VariantMap{};
  return kind ? kind->onParseContent(message, file_info) : Variant();
}

std::string ChatMessageTools::TrimUrlTag(std::string text) {
  constexpr std::string_view kOpen = "<a>", kClose = "</a>";
  std::string trimmed;
  size_t rest = 0;
  for (size_t open; (open = text.find(kOpen, rest)) != std::string::npos;) {
    const size_t content = open + kOpen.size();
    const size_t close = text.find(kClose, content);
    if (close == std::string::npos) break;
    trimmed.append(text, rest, open - rest).append(text, content, close - content);
    rest = close + kClose.size();
  }
  trimmed.append(text, rest);
  return trimmed;
}

ChatBaseMessage* ChatMessageTools::GetMessageWith(int chat_type) {
  const auto known = chat_type_to_message_map_.find(chat_type);
  if (known != chat_type_to_message_map_.end()) return known->second.get();
  auto kind = CreateForChatType(chat_type);
  return kind ? (chat_type_to_message_map_[chat_type] = std::move(kind)).get() : nullptr;
}

ChatBaseMessage* ChatMessageTools::Get(int elem_type) {
  if (ChatBaseMessage* known = Lookup(elem_type)) return known;
  ChatBaseMessage* kind = create(elem_type);
  if (kind) message_map_[elem_type].reset(kind);
  return kind;
}

ChatBaseMessage* ChatMessageTools::Lookup(int elem_type) {
  const auto known = message_map_.find(elem_type);
  return known == message_map_.end() ? nullptr : known->second.get();
}

ChatBaseMessage* ChatMessageTools::create(int elem_type) {
  if (elem_type == chat::kImageElement) return new ChatImageMessage;
  VELMO_LOG(Trace) << " createChatMessage error: default elem_type " << elem_type;
  return nullptr;
}

}  // namespace velmo
