/*
 * Builds a notification card as a map of fields and sends it to the notification card model. A
 * card starts from the defaults of the first constructor, the setters then change single fields,
 * and Show() or Update() sends the whole map. A setter alone doesn't reach a card that is already
 * on the screen. The callbacks and the record of whether the card is shown are in fields_, which
 * also does the sending.
 */
#include "module_api/utils/in_meeting/notifications/common_notify.h"

#include <utility>

#include "framework/models/notification_card.h"

namespace velmo_common::utils::inmeetingnotification {
namespace {

namespace card = models::notification_card;
using namespace velmo::InMeeting::Notification;

// Counts apart from the tokens of message bars, so a token is unique only among cards. It isn't
// atomic, so cards must be created on one thread.
uint64_t next_token = 1;

}  // namespace

CommonNotify::CommonNotify(NotificationType type) {
  Set("token", next_token++).Set("type", type).SetIcon(kNotificationIconNone);
  SetTitleVisible(true).SetContentVisible(true).SetContentMaxLine(0);
  // All three buttons start visible, so a caller that wants fewer must hide the others.
  SetCloseBtnVisible(true).SetNegativeBtnVisible(true).SetPositiveBtnVisible(true);
  SetPositiveBtnVisibleIfContentOverflow(false);
}

// The delegated constructor sets the token and the defaults first, and the data then overrides
// them. An empty text hides its part: with a title and a positive text only, the card shows
// neither content nor a negative button.
CommonNotify::CommonNotify(const NotifyData& data) : CommonNotify(kNotificationTypeCard) {
  SetTitleVisible(!data.title.empty()).SetContentVisible(!data.content.empty());
  SetPositiveBtnVisible(!data.positive_btn_text.empty()).SetNegativeBtnVisible(!data.negative_btn_text.empty());
  if (!data.title.empty()) SetTitle(data.title);
  if (!data.content.empty()) SetContent(data.content);
  if (!data.positive_btn_text.empty()) SetPositiveBtnText(data.positive_btn_text);
  if (!data.negative_btn_text.empty()) SetNegativeBtnText(data.negative_btn_text);
  SetCloseBtnVisible(data.close_btn_visible);
  // A timeout of 0 leaves the field out of the map. Unlike a message bar, a card has no such field
  // until one is set.
  if (data.timeout > 0) SetTimeout(data.timeout);
  // The icon type must change together with the URL, because the default is kNotificationIconNone.
  if (!data.icon_url.empty()) SetIcon(kNotificationIconUrl).SetIconUrl(data.icon_url, "");
}

CommonNotify& CommonNotify::SetIcon(NotificationIcon icon) { return Set("icon", icon); }

CommonNotify& CommonNotify::SetIconUrl(const std::string& light_url, const std::string& dark_url) {
  // The light URL is stored under two keys, which must stay equal.
  return Set("light_icon_url", light_url).Set("dark_icon_url", dark_url).Set("icon_url", light_url);
}

CommonNotify& CommonNotify::SetTitle(const std::string& text) { return Set("title", text); }
CommonNotify& CommonNotify::SetTitleVisible(bool visible) { return Set("title_visible", visible); }
CommonNotify& CommonNotify::SetTitleBold(bool bold) { return Set("title_bold", bold); }
CommonNotify& CommonNotify::SetTitleFixedEnding(const std::string& text) { return Set("title_fixed_ending", text); }
CommonNotify& CommonNotify::SetSubTitle(const std::string& text) { return Set("sub_title", text); }

CommonNotify& CommonNotify::SetContent(const std::string& text) { return Set("content", text); }
CommonNotify& CommonNotify::SetContentVisible(bool visible) { return Set("content_visible", visible); }
CommonNotify& CommonNotify::SetContentMaxLine(unsigned int lines) { return Set("content_max_line", lines); }

CommonNotify& CommonNotify::SetCloseBtnVisible(bool visible) { return Set("close_btn_visible", visible); }
CommonNotify& CommonNotify::SetPositiveBtnText(const std::string& text) { return Set("positive_text", text); }
CommonNotify& CommonNotify::SetPositiveBtnVisible(bool visible) { return Set("positive_visible", visible); }
CommonNotify& CommonNotify::SetNegativeBtnText(const std::string& text) { return Set("negative_text", text); }
CommonNotify& CommonNotify::SetNegativeBtnVisible(bool visible) { return Set("negative_visible", visible); }

CommonNotify& CommonNotify::SetPositiveBtnVisibleIfContentOverflow(bool visible) {
  return Set("positive_visible_if_content_over_flow", visible);
}

// The map holds only a pointer to the callback, while fields_ owns it. Send the map through
// fields_, which keeps the callback alive until the model returns.
CommonNotify& CommonNotify::SetPositiveBtnBlock(std::function<void()> callback) {
  fields_.SetCallback("positive_block", std::move(callback));
  return *this;
}

CommonNotify& CommonNotify::SetNegativeBtnBlock(std::function<void()> callback) {
  fields_.SetCallback("negative_block", std::move(callback));
  return *this;
}

// The card is marked as gone before the callback runs, so the callback may call Show() on it
// again.
CommonNotify& CommonNotify::SetNotifyRemoveBlock(std::function<void(int)> callback) {
  fields_.SetRemoveCallback("notify_remove_block", std::move(callback));
  return *this;
}

CommonNotify& CommonNotify::SetCustomClickBlock(std::function<void(std::string)> callback) {
  fields_.SetCallback("custom_click_block", std::move(callback));
  return *this;
}

CommonNotify& CommonNotify::SetPositionY(unsigned int y) { return Set("pos_y", y); }
CommonNotify& CommonNotify::SetShowPageScheme(const std::string& page) { return Set("show_page_scheme", page); }
CommonNotify& CommonNotify::SetTimeout(uint64_t ms) { return Set("timeout", ms); }
// A null pointer overwrites earlier data with a null value rather than keeping it.
CommonNotify& CommonNotify::SetExtData(const Variant* data) { return Set("ext_data", data ? *data : Variant::Null()); }
// Reads the local map and doesn't ask the model.
Variant CommonNotify::GetExtraData() { return fields_.map()["ext_data"]; }

// The mark is set before the map is sent. If the card is removed during the call, the remove
// callback then finds the mark and clears it; set afterwards, it would stay behind.
void CommonNotify::Show() { fields_.MarkShown().Send(models::kNotificationCard, card::kShow); }
// If the card isn't marked as shown, MarkUpdated() marks it now, so an update counts as showing
// it.
void CommonNotify::Update() { fields_.MarkUpdated().Send(models::kNotificationCard, card::kUpdate); }
void CommonNotify::Remove() { fields_.MarkRemoved().SendRemoval(models::kNotificationCard, card::kRemove); }
// Asks the model rather than the local mark. The result starts as false, so the answer is no if
// the model writes nothing.
bool CommonNotify::IsShowing() const { return fields_.Ask(models::kNotificationCard, card::kIsShowing); }

CommonNotify& CommonNotify::Set(const char* key, Variant value) {
  fields_.map().Set(key, std::move(value));
  return *this;
}

}  // namespace velmo_common::utils::inmeetingnotification
