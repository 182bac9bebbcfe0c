#pragma once

#include <cstdint>
#include <string>

#include "base/json.h"
#include "module_api/utils/foundation/variant.h"

// Constants and accessors for the messages that the chat plug-in delivers. All accessors accept any value.
namespace velmo::chat {

// The "elem_type" of an element.
enum ElementType : int32_t {
  kNoElement = -1,
  kTextElement = 0,
  kImageElement = 1,
  kCustomElement = 3,
  kSystemElement = 5,
  kFaceElement = 6,
  kSystemElement2 = 8,
};

// The "item_type" of an item in the content of a UI message.
enum ItemType : int32_t {
  kTextItem = 0,
  kEmojiItem = 1,
  kLinkItem = 2,
  kImageItem = 3,
  kOpenAppItem = 4,
  kFileItem = 6,
};

// The "room_type" of a message.
enum RoomType : int32_t { kNoRoom = -1, kWaitingRoom = 1, kSideRoom = 4 };

// The "image_elem_format" of an image element.
enum ImageFormat : uint64_t { kJpeg = 1, kPng = 3, kBmp = 4, kUnknownFormat = 5 };

// The "message_status" of a message that its sender has revoked.
constexpr int32_t kStatusRevoked = 6;

const VariantArray& ElementsOf(const Variant& message);
VariantArray& ElementsOf(Variant& message);

// Returns null if the message has no elements.
const Variant& FirstElementOf(const Variant& message);

// Returns kNoElement if the element has no type.
int32_t TypeOf(const Variant& element);
bool IsCustomElement(const Variant& element);

// Converts an id, which may be a string or an integer, to a string.
std::string IdText(const Variant& id);

// Parses the JSON text in `element[key]`. Returns false if it is missing or malformed.
bool ParseJsonField(const Variant& element, const char* key, base::json::JsonValue& json);

// Like ParseJsonField() for "custom_elem_ext", but logs malformed JSON.
bool ParseCustomContent(const Variant& element, base::json::JsonValue& json);

// Logs the ids and the shape of a message that cannot be parsed, but nothing of its content.
void LogUnexpectedContent(const Variant& message);

Variant MakeItem(ItemType type, std::string content);

}  // namespace velmo::chat
