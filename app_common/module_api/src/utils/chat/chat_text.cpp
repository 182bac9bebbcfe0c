// Splits the text of a message into text, emoji and link items.

#include <string>
#include <utility>

#include "framework/models/emoji.h"
#include "module_api/utils/chat/chat_message_tools.h"
#include "module_api/utils/chat/chat_utils.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "util/convert.h"
#include "utils/chat/link_search.h"
#include "utils/chat/message_record.h"

namespace velmo {
namespace {

using velmo_common::utils::CallModel;

// link_search.cpp relies on the characters that this pattern allows.
constexpr char kLinkPattern[] = R"((((https|http|ftp|rtsp|mms)://(www\.)?)|(www\.)))"
                                R"([-a-zA-Z0-9@:%._\+~#=]{1,256}\.[a-z]{2,6}\b[-a-zA-Z0-9@:%_\+.~#?&//=]*\b)";

constexpr int32_t kNoFace = -1;

// Takes `more` by value so that its items can be moved into `items` instead of copied.
void Append(Variant more, VariantArray& items) {
  for (Variant& item : more.AsArray()) items.push_back(std::move(item));
}

// Asks the emoji model for the face with this index. If the call fails, the text that came with
// the element becomes a plain text item, so the face isn't lost from the message.
Variant MakeFaceItem(const Variant& element) {
  Variant face = VariantMap{};
  if (!CallModel(models::emoji::kGetFace, element.GetInt32("face_elem_index", kNoFace), &face))
    return chat::MakeItem(chat::kTextItem, element.GetString("face_elem_buf"));
  return VariantMap{{"item_type", chat::kEmojiItem},
                    {"item_emoji_path", face.GetString("path")},
                    {"item_emoji_index", face.GetInt32("index")},
                    {"item_emoji_text", face.GetString("face_type")}};
}

// Describes items for the log without their content.
std::string DescribeItems(const VariantArray& items) {
  std::string description;
  for (const Variant& item : items) {
    description += "{type=" + std::to_string(item.GetInt32("item_type")) +
                   ", length=" + std::to_string(item.GetString("item_content").size()) + "}";
  }
  return description;
}

}  // namespace

std::regex ChatUtils::link_url_reg_(kLinkPattern);

const std::regex& ChatUtils::GetLinkUrlRegex() { return link_url_reg_; }

// The search runs on lowercased text, so a pattern that requires capital letters can never match.
// FindLinks() also cuts long texts after characters outside its own link set, so a match must not
// need to span such a character.
void ChatUtils::SetLinkUrlRegex(const std::regex& pattern) { link_url_reg_ = pattern; }

// Keeps the order of the elements. Elements that are neither text nor face add nothing to the
// result.
Variant ChatUtils::ParseEmojiTextMixedMessage(const VariantArray& elements, std::string& compatible_tip) {
  VariantArray items;
  for (const Variant& element : elements) {
    const int32_t type = chat::TypeOf(element);
    if (type == chat::kFaceElement) items.push_back(MakeFaceItem(element));
    if (type != chat::kTextElement) continue;
    const std::string text = element.GetString("text_elem_content");
    // Comparing addresses singles out the first element, so only a leading tip is dropped. For the
    // elements tip, face, tip, the last one is still parsed as ordinary text.
    if (&element == &elements.front() && text == compatible_tip) {
      VELMO_LOG(Trace) << "compatible_tip: length=" << text.size() << " begin item is compatible_tip";
    } else {
      Append(ParseMessageContext(text), items);
    }
  }
  VELMO_LOG(Trace) << "to_item: " << DescribeItems(items);
  return items;
}

// Emojis are split off first, and links are then searched in each text piece separately, so a link
// never spans an emoji. If the model call fails, the whole text is searched for links only.
Variant ChatUtils::ParseMessageContext(const std::string& text) {
  Variant pieces = VariantArray{};
  if (!CallModel(models::emoji::kSplitText, text, &pieces)) return URLParseMessageContext(text);
  VariantArray items;
  for (Variant& piece : pieces.AsArray()) {
    const int32_t type = piece.GetInt32("item_type");
    if (type == chat::kTextItem) {
      Append(URLParseMessageContext(piece.GetString("item_content")), items);
    } else if (type == chat::kEmojiItem) {
      items.push_back(std::move(piece));
    } else {
      VELMO_LOG(Trace) << "unsupport type: " << type;
    }
  }
  return items;
}

Variant ChatUtils::URLParseMessageContext(const std::string& text) {
  const std::string trimmed = ChatMessageTools::TrimUrlTag(text);
  VariantArray items;
  size_t cursor = 0;
  // Emits the bytes from `cursor` to `end` and moves the cursor there. An empty range gives no
  // item, so a link at the very start has no empty text before it.
  const auto add_up_to = [&](size_t end, chat::ItemType type) {
    if (cursor < end) items.push_back(chat::MakeItem(type, trimmed.substr(cursor, end - cursor)));
    cursor = end;
  };
  // The ranges are found in the lowercased copy but cut from `trimmed`, which keeps the capitals
  // of the link. This needs ToLower() to preserve every byte offset.
  for (const chat::TextRange& link : chat::FindLinks(util::convert::ToLower(trimmed), link_url_reg_)) {
    add_up_to(link.begin, chat::kTextItem);
    add_up_to(link.end, chat::kLinkItem);
  }
  add_up_to(trimmed.size(), chat::kTextItem);
  return items;
}

// On conversion, the result is the emoji item itself rather than an array, so callers must check
// `converted` before they use it.
Variant ChatUtils::UpdateToFaceMesssageIfSingleEmojiItem(const Variant* message, const Variant& items,
                                                         bool& converted) {
  // The size is tested first, so items[0] is read only if it exists.
  converted = items.AsArray().size() == 1 && items[0].GetInt32("item_type") == chat::kEmojiItem;
  if (!converted) return items;
  VELMO_LOG(Trace) << "covert to face: index=" << items[0].GetInt32("item_emoji_index", kNoFace);
  Variant item = items[0];
  if (Variant* writable = base::variant::Writable(message)) writable->Set("chat_type", Chat::kChatElemBizTypeFace);
  return item;
}

}  // namespace velmo
