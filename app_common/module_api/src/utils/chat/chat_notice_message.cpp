#include "module_api/utils/chat/chat_notice_message.h"

#include <cstdint>
#include <string>

#include "base/json.h"
#include "utils/chat/message_record.h"
#include "utils/foundation/one_of.h"

namespace velmo {
namespace {

constexpr int64_t kPlainNotice = 0;
constexpr int64_t kTextSegmentTypes[] = {0, 2};

std::string JoinTextSegments(const Variant& segments) {
  std::string text;
  for (const Variant& segment : segments.AsArray()) {
    const Variant& type = segment["type"];
    if (type.IsInteger() && velmo_common::utils::IsOneOf(type.AsInteger(), kTextSegmentTypes))
      text += segment.GetString("content");
  }
  return text;
}

}  // namespace

ChatNoticeMessage::ChatNoticeMessage() : ChatBaseMessage(chat::kCustomElement) {}

Variant ChatNoticeMessage::onParseContent(const Variant& message, Variant& file_info) {
  const Variant& element = chat::FirstElementOf(message);
  base::json::JsonValue notice;
  if (!element.Has("custom_elem_ext") || !chat::ParseCustomContent(element, notice)) return VariantArray{};
  if (!notice.Contain("notice_version") || !notice.Contain("notice_content")) return VariantArray{};

  std::string text = notice["notice_content"].AsString();
  if (notice["notice_type"].AsInteger() != kPlainNotice) {
    const Variant segments = Variant::FromJsonStr(text);
    if (segments.IsArray() && segments.Empty()) return VariantArray{};
    text = JoinTextSegments(segments);
  }
  return VariantArray{chat::MakeItem(chat::kTextItem, text)};
}

}  // namespace velmo
