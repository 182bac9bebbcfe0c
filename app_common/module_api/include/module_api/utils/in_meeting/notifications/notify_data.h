#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Prepares the contents of the notification cards that web apps show. Main thread only.
namespace velmo_common::utils::inmeetingnotification {

// The contents of a card. Pass it to CommonNotify, which hides the parts whose text is empty.
struct VELMO_EXPORT NotifyData {
  NotifyData() = default;

  // Fills the title, content and buttons with the default texts for the app `app_name`.
  explicit NotifyData(const std::string& app_name);

  // Returns a map of all fields except `icon_url` and `close_btn_visible`.
  Variant ToVariant() const;

  std::string title;
  std::string content;
  std::string positive_btn_text;
  std::string negative_btn_text;
  std::string icon_url;
  bool close_btn_visible = true;
  uint32_t timeout = 8000;  // In milliseconds. 0 means none.

  // Only ToVariant() returns the window's size. CommonNotify ignores it.
  uint32_t window_width = 0;
  uint32_t window_height = 0;
};

// An app's notification settings and the names to insert into their texts.
struct VELMO_EXPORT NotifyDataSetting {
  NotifyDataSetting(const std::string& scene_key, const std::string& app_name, const std::string& explicit_content,
                    const std::string& user_nickname, const std::string& setting_json,
                    const std::string& together_display_text);

  // Returns `text` with "{nickname}", "{web_app_name}" and "{use_together_display}" replaced.
  std::string FormatIfExistName(const std::string& text) const;

  std::string scene_key;  // The member of `setting_json` to use.
  std::string app_name;
  std::string explicit_content;  // Unless empty, overrides the scene's content.
  std::string user_nickname;
  std::string setting_json;
  std::string together_display_text;
};

// Returns the app's default texts, overridden by the scene's settings. Ill-typed settings are ignored. If the JSON is
// valid but lacks the scene, `explicit_content` is ignored too.
VELMO_EXPORT NotifyData ParseNotifyDataFromSetting(const NotifyDataSetting& setting);

// Converts an instant message from an open app into the fields of a card: {nickname, title, confirm_btn_text,
// notify_desc, notify_main_desc: string, notify_type: integer, need_self_show_notification: bool, app_info: map}. The
// prices and the discount in the "ext_data" of "app_info" become localized texts. Returns null if the message's first
// element carries no valid JSON.
//
// All of the card's URLs are the sender's, so check them before you load or open them. In "app_info", the members
// "image", "icon", "night_icon" and "url" are empty if they were "file:" URLs or network or device paths, and the
// access rights "power_flag" and "open_debug" are removed.
VELMO_EXPORT Variant ParseNotifyDataFromOpenAppMsg(const Variant& message);

}  // namespace velmo_common::utils::inmeetingnotification
