/*
 * Builds what a meeting notification shows, from one of two sources. For a configured scene,
 * NotifyData starts with localized default texts, and the JSON setting replaces those it supplies,
 * so a partial setting still gives a complete notification. For a message from an open app, the
 * JSON in the message's first element becomes a map of display fields, and the numbers of a
 * purchase offer in it are turned into texts. The two paths share the JSON parsing but no state.
 */
#include "module_api/utils/in_meeting/notifications/notify_data.h"

#include <iomanip>
#include <locale>
#include <sstream>
#include <utility>

#include "base/json.h"
#include "module_api/utils/foundation/localized_text.h"
#include "utils/in_meeting/app_card.h"

namespace velmo_common::utils::inmeetingnotification {
namespace {

using base::json::JsonValue;

constexpr int kDefaultTitle = 0xCFF89BB6_id;
constexpr int kDefaultContent = 0x5243B568_id;
constexpr int kDefaultPositive = 0x37F93E4C_id;
constexpr int kDefaultNegative = 0x4151433A_id;
constexpr int kPrice = 0x9D0BEBCD_id;
constexpr int kDiscount = 0xE1F7470B_id;

constexpr int kDefaultNotifyType = 1;
constexpr int64_t kCardLayout = 1;
constexpr int kCardLayoutNotifyType = 4;

bool Parse(const std::string& text, JsonValue& json) { return json.ParseFromJson(text.data(), text.size()) == 0; }

// An empty string counts as not configured, so the default in the field survives.
void TakeIfNotEmpty(const JsonValue& value, std::string& field) {
  if (!value.AsString().empty()) field = value.AsString();
}

// Zero, negative and non-integer values leave the field as it was. Without the check, the cast
// would turn -1 into 4294967295.
void TakeIfPositive(const JsonValue& value, uint32_t& field) {
  if (value.IsInteger() && value.AsInteger() > 0) field = static_cast<uint32_t>(value.AsInteger());
}

// Title and content are replaced even by an empty string, so a scene can blank them, whereas an
// empty button text keeps the default.
void ApplyScene(const JsonValue& scene, const NotifyDataSetting& setting, NotifyData& data) {
  if (scene["open_title"].IsString()) data.title = setting.FormatIfExistName(scene["open_title"].AsString());
  if (scene["open_content"].IsString()) data.content = setting.FormatIfExistName(scene["open_content"].AsString());
  TakeIfNotEmpty(scene["open_positive_btn_title"], data.positive_btn_text);
  TakeIfNotEmpty(scene["open_negative_btn_title"], data.negative_btn_text);
  TakeIfPositive(scene["timeout"], data.timeout);
  TakeIfPositive(scene["window_width"], data.window_width);
  TakeIfPositive(scene["window_height"], data.window_height);
  if (scene["close_btn_visible"].IsBoolean()) data.close_btn_visible = scene["close_btn_visible"].AsBoolean();
}

std::string FormatPrice(int64_t hundredths) {
  std::ostringstream price;
  // The classic locale gives a decimal point and no digit grouping, whatever the global locale is:
  // 123456 becomes "1234.56".
  price.imbue(std::locale::classic());
  price << std::fixed << std::setprecision(2) << static_cast<double>(hundredths) / 100.0;
  return FormatString(kPrice).Arg("price", price.str()).Str();
}

// Keeps one decimal and drops it when it is zero: 85 gives "8.5" and 80 gives "8".
std::string FormatDiscount(uint64_t tenths) {
  std::string discount = std::to_string(tenths / 10);
  if (tenths % 10 != 0) discount += "." + std::to_string(tenths % 10);
  return FormatString(kDiscount).Arg("discount", discount).Str();
}

// Replaces the numbers of a purchase offer with display texts.
void FormatOffer(Variant& offer) {
  // The texts overwrite the numbers under the same keys, so an offer must pass through here just
  // once.
  for (const char* key : {"original_price", "current_price"}) offer.Set(key, FormatPrice(offer.GetInteger(key)));
  const bool has_discount = offer.GetBoolean("has_discount") && offer.GetString("discount_type") == "discount";
  offer.Set("has_discount", has_discount);
  if (has_discount) offer.Set("discount", FormatDiscount(offer.Get("discount_ext").GetUint64("percentage")));
}

// The card layout outranks "notify_type": with card_layout_type 1 the result is 4, even if the
// message names another type. Otherwise a null type gives 1.
Variant GetNotifyType(const JsonValue& json) {
  if (json["card_layout_type"].AsInteger() == kCardLayout) return kCardLayoutNotifyType;
  if (json["notify_type"].IsNull()) return kDefaultNotifyType;
  return json["notify_type"].AsInteger();
}

}  // namespace

NotifyData::NotifyData(const std::string& app_name)
    : title(FormatString(kDefaultTitle).Arg("web_app_name", app_name).Str()),
      content(FormatString(kDefaultContent).Arg("web_app_name", app_name).Str()),
      positive_btn_text(GetLocalizedString(kDefaultPositive)),
      negative_btn_text(GetLocalizedString(kDefaultNegative)) {}

Variant NotifyData::ToVariant() const {
  return VariantMap{{"title", title},
                    {"content", content},
                    {"positive_btn_text", positive_btn_text},
                    {"negative_btn_text", negative_btn_text},
                    {"timeout", timeout},
                    {"window_width", window_width},
                    {"window_height", window_height}};
}

NotifyDataSetting::NotifyDataSetting(const std::string& scene_key, const std::string& app_name,
                                     const std::string& explicit_content, const std::string& user_nickname,
                                     const std::string& setting_json, const std::string& together_display_text)
    : scene_key(scene_key),
      app_name(app_name),
      explicit_content(explicit_content),
      user_nickname(user_nickname),
      setting_json(setting_json),
      together_display_text(together_display_text) {}

std::string NotifyDataSetting::FormatIfExistName(const std::string& text) const {
  const std::pair<std::string, const std::string&> arguments[] = {
      {"use_together_display", together_display_text}, {"nickname", user_nickname}, {"web_app_name", app_name}};
  framework::StringFormatter formatter(text);
  for (const auto& [name, value] : arguments) {
    // An argument is passed only if its placeholder occurs in the original text: "{nickname}
    // invites you" gets the nickname but not the app name.
    if (text.find("{" + name + "}") != std::string::npos) formatter.Arg(name, value);
  }
  return formatter.Str();
}

NotifyData ParseNotifyDataFromSetting(const NotifyDataSetting& setting) {
  NotifyData data(setting.app_name);
  if (JsonValue json; Parse(setting.setting_json, json)) {
    const JsonValue scene = json[setting.scene_key];
    if (!scene.IsObject()) return data;
    ApplyScene(scene, setting, data);
  }
  // Comes after ApplyScene() so that the explicit content wins over the scene's text. It also
  // applies if the setting could not be parsed.
  if (!setting.explicit_content.empty()) data.content = setting.explicit_content;
  return data;
}

Variant ParseNotifyDataFromOpenAppMsg(const Variant& message) {
  JsonValue json;
  // Without readable JSON, the result is an empty Variant instead of a map with blank fields.
  if (!Parse(message["message_elem_array"][0].GetString("custom_elem_ext"), json)) return {};

  Variant fields = VariantMap{{"nickname", message["nickname"]},
                              {"notify_type", GetNotifyType(json)},
                              {"need_self_show_notification", json["need_self_show_notification"].AsBoolean()}};
  for (const char* key : {"title", "confirm_btn_text", "notify_desc", "notify_main_desc"}) {
    fields.Set(key, json[key].AsString());
  }
  // Set() returns the stored element, so FormatOffer() changes the offer inside `fields`.
  // Formatting a copy would leave the raw numbers in the result.
  Variant& app_info = fields.Set("app_info", app_card::ParseAppInfo(json));
  if (app_info.Has("ext_data")) FormatOffer(app_info["ext_data"]);
  return fields;
}

}  // namespace velmo_common::utils::inmeetingnotification
