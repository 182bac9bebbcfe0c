#include "module_api/utils/chat/chat_open_app_message.h"

#include <string>
#include <utility>

#include "base/json.h"
#include "module_api/utils/text/utf8_text.h"
#include "utils/chat/message_record.h"
#include "utils/in_meeting/app_card.h"
#include "utils/in_meeting/received_paths.h"

namespace velmo {
namespace {

using base::json::JsonValue;

// In bytes.
constexpr unsigned kMaxNameLength = 10;
constexpr unsigned kShortenedNameLength = 9;

std::string ShortenName(const std::string& name) {
  const bool fits = GetStringCutPosition(name, kMaxNameLength) >= name.size();
  return fits ? name : EllipsizeString(name, kShortenedNameLength, "...");
}

void SetAppInfo(const JsonValue& card, Variant& item) {
  Variant app = velmo_common::utils::app_card::ParseAppInfo(card);
  app.Set("desc", card["description"].AsString());
  const std::string night_icon = app.GetString("night_icon");
  item.Set("icon_name", app.Get("name"));
  item.Set("icon_url", app.Get("icon"));
  item.Set("night_icon_url", night_icon.empty() ? app.GetString("icon") : night_icon);
  item.Set("app_info", std::move(app));
}

Variant MakeCardItem(const JsonValue& card, const std::string& sender_name) {
  const bool is_custom_title = card["is_custom_title"].AsBoolean();
  Variant item = VariantMap{
      {"item_type", chat::kOpenAppItem},
      {"title", (is_custom_title ? "" : ShortenName(sender_name)) + card["title"].AsString()},
      {"is_custom_title", is_custom_title},
      {"image", velmo_common::utils::SafeUrl(card["image"].AsString())},
  };
  for (const char* key : {"description", "confirm_btn_text", "notify_desc"}) item.Set(key, card[key].AsString());
  if (const JsonValue layout = card["card_layout_type"]; !layout.IsNull())
    item.Set("card_layout_type", layout.AsInteger());
  SetAppInfo(card, item);
  return item;
}

}  // namespace

ChatOpenAppMessage::ChatOpenAppMessage() : ChatBaseMessage(chat::kCustomElement) {}

Variant ChatOpenAppMessage::onParseContent(const Variant& message, Variant& file_info) {
  if (chat::ElementsOf(message).empty()) return VariantArray{};
  const Variant& element = chat::FirstElementOf(message);
  if (!element.Has("custom_elem_ext")) {
    chat::LogUnexpectedContent(message);
    return VariantArray{};
  }
  JsonValue card;
  if (!chat::ParseCustomContent(element, card)) return VariantArray{};
  return VariantArray{MakeCardItem(card, message.GetString("nickname"))};
}

}  // namespace velmo
