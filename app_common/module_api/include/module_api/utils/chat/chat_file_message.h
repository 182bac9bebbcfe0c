#pragma once

#include "base/json.h"
#include "module_api/export.h"
#include "module_api/utils/chat/chat_base_message.h"

namespace velmo {

// Converts messages that share a file.
class VELMO_EXPORT ChatFileMessage : public ChatBaseMessage {
 public:
  ChatFileMessage();

  // Returns one file item and writes what the file's bubble shows into `file_info`. If the content is not valid,
  // returns an empty array and leaves `file_info` unchanged.
  Variant onParseContent(const Variant& message, Variant& file_info) override;

  // Parses the two JSON texts of the first element. Returns false if either is missing or malformed.
  bool CheckContentValid(const Variant& message, base::json::JsonValue& description, base::json::JsonValue& transfer);
};

}  // namespace velmo
