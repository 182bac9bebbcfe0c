/*
 * Checks the parsing of notification data from a settings JSON, from an open-app message, and from
 * the offer nested in such a message. The fixture's static helpers wrap the inner JSON in the
 * envelope the parser expects, so a test spells out just the part it varies. Expected strings are
 * built from the texts that the fixture's constructor installs, so those must be in place before a
 * helper runs.
 */
#include "module_api/utils/in_meeting/notifications/notify_data.h"

#include <gtest/gtest.h>

#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "testing/client.h"

namespace velmo_common::utils::inmeetingnotification {
namespace {

using platform_test::Map;

struct NotifyDataParsing : testing::Test {
  NotifyDataParsing() {
    framework::Resource::InitInstance();
    client.texts = {{0xCFF89BB6_id, "Try {web_app_name}"},
                    {0x5243B568_id, "About {web_app_name}"},
                    {0x37F93E4C_id, "Open"},
                    {0x4151433A_id, "Later"},
                    {0x9D0BEBCD_id, "${price}"},
                    {0xE1F7470B_id, "{discount} off"}};
  }
  static NotifyData FromSetting(const std::string& json, const std::string& explicit_content = "") {
    return ParseNotifyDataFromSetting({"scene", "Poll", explicit_content, "Ann", json, "Vote together"});
  }
  static Variant FromMessage(const std::string& json) {
    return ParseNotifyDataFromOpenAppMsg(
        VariantMap{{"nickname", "Ann"}, {"message_elem_array", VariantArray{VariantMap{{"custom_elem_ext", json}}}}});
  }
  // The offer sits two levels deep: app_info is itself a string of JSON inside the message JSON.
  // ToJsonStr escapes that string, so the parser has to decode the message first and app_info
  // second before ext_data can be read as a map.
  static Variant FromOffer(const std::string& offer) {
    const Variant json = VariantMap{{"app_info", R"({"ext_data": )" + offer + "}"}};
    return FromMessage(json.ToJsonStr())["app_info"]["ext_data"];
  }

  platform_test::Client client;
};

TEST_F(NotifyDataParsing, UnusableSettingsKeepTheDefaults) {
  // The last input spoils each scene field in its own way: wrong types, a negative timeout, an
  // empty button text, a fractional height, and 0 in place of a boolean. One bad field must not
  // stop the others from falling back.
  for (const char* json : {"not json", R"({"scene": 1})", R"({"scene": {"open_title": 1, "timeout": -5,
           "open_positive_btn_title": "", "window_width": "9", "window_height": 1.5, "close_btn_visible": 0}})"}) {
    EXPECT_EQ(FromSetting(json).ToVariant(), Map(R"({"title": "Try Poll", "content": "About Poll",
        "positive_btn_text": "Open", "negative_btn_text": "Later", "timeout": 8000, "window_width": 0,
        "window_height": 0})"));
    EXPECT_TRUE(FromSetting(json).close_btn_visible);
  }
}

TEST_F(NotifyDataParsing, SceneOverridesTheDefaults) {
  const NotifyData data = FromSetting(R"({"scene": {"open_title": "{web_app_name}!",
      "open_content": "{nickname}: {use_together_display}", "open_positive_btn_title": "{nickname}",
      "open_negative_btn_title": "No", "timeout": 1, "window_width": 2, "window_height": 3,
      "close_btn_visible": false}})");
  // Placeholders are filled in the title and the content, but a button text is taken literally, so
  // "{nickname}" stays as written.
  EXPECT_EQ(data.ToVariant(), Map(R"({"title": "Poll!", "content": "Ann: Vote together",
      "positive_btn_text": "{nickname}", "negative_btn_text": "No", "timeout": 1, "window_width": 2,
      "window_height": 3})"));
  EXPECT_FALSE(data.close_btn_visible);
}

TEST_F(NotifyDataParsing, ExplicitContentWinsUnlessTheSceneIsMissing) {
  EXPECT_EQ(FromSetting(R"({"scene": {"open_content": "c"}})", "mine").content, "mine");
  EXPECT_EQ(FromSetting("not json", "mine").content, "mine");
  // Here the JSON parses but has no scene, and the default content replaces the explicit one.
  // Unparsable JSON, in contrast, keeps "mine".
  EXPECT_EQ(FromSetting("{}", "mine").content, "About Poll");
}

TEST_F(NotifyDataParsing, MessageBecomesCardFields) {
  EXPECT_TRUE(ParseNotifyDataFromOpenAppMsg({}).IsNull());
  EXPECT_TRUE(FromMessage("{").IsNull());
  EXPECT_EQ(FromMessage(R"({"notify_type": 2, "title": "t", "confirm_btn_text": "b", "notify_desc": "d",
      "notify_main_desc": "m", "need_self_show_notification": true, "app_info": "{\"id\": 1}"})"),
            Map(R"({"nickname": "Ann", "notify_type": 2, "title": "t", "confirm_btn_text": "b", "notify_desc": "d",
      "notify_main_desc": "m", "need_self_show_notification": true, "app_info": {"id": 1}})"));
  EXPECT_EQ(FromMessage("{}")["notify_type"], 1);
  // A card_layout_type of 1 overrides the given notify_type, so 2 becomes 4. Without either field
  // the type is 1.
  EXPECT_EQ(FromMessage(R"({"notify_type": 2, "card_layout_type": 1})")["notify_type"], 4);
}

TEST_F(NotifyDataParsing, OfferIsFormattedForDisplay) {
  // Prices arrive in hundredths: 1990 becomes $19.90, and 5 is padded to $0.05. The discount flag
  // is turned off for type "x", which comes without discount details.
  EXPECT_EQ(FromOffer(R"({"original_price": 1990, "current_price": 5, "has_discount": true, "discount_type": "x"})"),
            Map(R"({"original_price": "$19.90", "current_price": "$0.05", "has_discount": false,
                    "discount_type": "x"})"));
  // The percentage is divided by ten, and a trailing zero is dropped: 85 gives "8.5" but 90 gives
  // "9".
  for (const auto& [tenths, text] : {std::pair<std::string, const char*>{"85", "8.5 off"}, {"90", "9 off"}}) {
    const Variant offer = FromOffer(
        R"({"has_discount": true, "discount_type": "discount", "discount_ext": {"percentage": )" + tenths + "}}");
    EXPECT_EQ(offer["has_discount"], true);
    EXPECT_EQ(offer["discount"], text);
  }
}

}  // namespace
}  // namespace velmo_common::utils::inmeetingnotification
