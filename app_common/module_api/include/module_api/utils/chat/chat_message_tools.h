#pragma once

#include <map>
#include <memory>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/chat/chat_base_message.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo {

// Converts the messages of the chat plug-in into what a chat view shows:
//
//   Variant ui_message = ChatMessageTools::ConvertToUIMsg(Chat::kChatElemBizTypeImage, message, /*view_flag=*/false);
//
// The chat types text, image, notice, open app and file are supported. For any other type the result is null. See
// ChatBaseMessage for the results and for `view_flag`. Main thread only.
class VELMO_EXPORT ChatMessageTools {
 public:
  static Variant ConvertToUIMsg(int chat_type, const Variant& message, bool view_flag);

  // Like ConvertToUIMsg(), but selects the kind by element type. Only images are supported.
  static Variant toUIMsg(int elem_type, const Variant& message, bool view_flag);

  // Returns only the items of the message's content.
  static Variant ParseContent(int chat_type, const Variant& message);

  // Removes each pair of the tags <a> and </a>, and keeps the text between them.
  static std::string TrimUrlTag(std::string text);

 private:
  using Registry = std::map<int, std::unique_ptr<ChatBaseMessage>>;

  // These return the registered kind, creating it on first use, or null if the type has none.
  static ChatBaseMessage* GetMessageWith(int chat_type);
  static ChatBaseMessage* Get(int elem_type);

  static ChatBaseMessage* Lookup(int elem_type);

  // The caller owns the result, which may be null.
  static ChatBaseMessage* create(int elem_type);

  static Registry message_map_;  // By element type.
  static Registry chat_type_to_message_map_;
};

}  // namespace velmo
