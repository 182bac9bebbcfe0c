/*
 * Reads the fields of chat messages, which are variant maps, and builds the items into which their
 * content is split. The parsing helpers report failure through their return value, so callers must
 * check it before they use the JSON. Nothing is kept between calls.
 */
#include "utils/chat/message_record.h"

#include <utility>

#include "module_api/utils/foundation/log.h"

namespace velmo::chat {

const VariantArray& ElementsOf(const Variant& message) { return message.Get("message_elem_array").AsArray(); }
VariantArray& ElementsOf(Variant& message) { return message.Get("message_elem_array").AsArray(); }

const Variant& FirstElementOf(const Variant& message) { return message.Get("message_elem_array")[0]; }

int32_t TypeOf(const Variant& element) { return element.GetInt32("elem_type", kNoElement); }
bool IsCustomElement(const Variant& element) { return TypeOf(element) == kCustomElement; }

// An id of another type goes through AsInteger() first, so the result is then the text of a
// number.
std::string IdText(const Variant& id) {
  return id.IsString() || id.IsInteger() ? id.ToString() : std::to_string(id.AsInteger());
}

bool ParseJsonField(const Variant& element, const char* key, base::json::JsonValue& json) {
  const std::string text = element.GetString(key);
  // ParseFromJson() returns 0 on success.
  return json.ParseFromJson(text.data(), text.size()) == 0;
}

// The shared parser stays silent, so this wrapper adds the log entry, without the malformed text.
bool ParseCustomContent(const Variant& element, base::json::JsonValue& json) {
  if (ParseJsonField(element, "custom_elem_ext", json)) return true;
  VELMO_LOG(Error) << "msg custom_elem_ext error";
  return false;
}

void LogUnexpectedContent(const Variant& message) {
  VELMO_LOG(Error) << "unexpected message content msg_id=" << IdText(message.Get("local_msg_id"))
                   << ", seq=" << message.GetUint64("message_seq") << ", chat_type=" << message.GetInt32("chat_type")
                   << ", elements=" << ElementsOf(message).size();
}

Variant MakeItem(ItemType type, std::string content) {
  return VariantMap{{"item_type", type}, {"item_content", std::move(content)}};
}

}  // namespace velmo::chat
