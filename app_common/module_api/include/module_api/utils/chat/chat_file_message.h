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
  //
  // A received file's "path", "name", "status" and "security" may be the sender's. They do not prove that the file was
  // downloaded or checked, and "name" need not match "path". In another person's message, "path" is empty if it was a
  // URL, or a network or device path outside the IM folders, even if the user saved the file there.
  Variant onParseContent(const Variant& message, Variant& file_info) override;

  // Parses the two JSON texts of the first element. Returns false if either is missing or malformed. Does not
  // check the "path" in `transfer`.
  bool CheckContentValid(const Variant& message, base::json::JsonValue& description, base::json::JsonValue& transfer);
};

}  // namespace velmo
