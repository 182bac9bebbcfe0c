#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/in_meeting/notifications/notification_fields.h"
#include "module_api/utils/in_meeting/notifications/notify_data.h"
#include "velmosdk/client_types.h"

namespace velmo_common::utils::inmeetingnotification {

// Builds and shows a notification card in the meeting:
//
//   card_.SetTitle(title).SetPositiveBtnText(accept).SetPositiveBtnBlock([this] { Accept(); }).Show();
//
// The builder owns the callbacks, and destroying it does not remove the card. If you set a callback, keep the builder
// or a copy of it alive until you have called Remove(), or until the callback of SetNotifyRemoveBlock() reports that
// the user or a timeout has removed the card. If you set only other callbacks, always call Remove(), even if the card
// may have timed out.
//
// A copy refers to the same card, but changing one builder does not change the other. Before you assign the builder of
// another card to this one, call Remove(). Otherwise, you can no longer remove the old card, and its callbacks may
// still run. Main thread only.
class VELMO_EXPORT CommonNotify {
 public:
  // The title, content and all buttons start out visible.
  explicit CommonNotify(velmo::InMeeting::Notification::NotificationType type);

  // Fills the card from `data`. The title, content and buttons are hidden if their text is empty.
  explicit CommonNotify(const NotifyData& data);

  CommonNotify& SetIcon(velmo::InMeeting::Notification::NotificationIcon icon);
  CommonNotify& SetIconUrl(const std::string& light_url, const std::string& dark_url);

  CommonNotify& SetTitle(const std::string& text);
  CommonNotify& SetTitleVisible(bool visible);
  CommonNotify& SetTitleBold(bool bold);
  CommonNotify& SetTitleFixedEnding(const std::string& text);
  CommonNotify& SetSubTitle(const std::string& text);

  CommonNotify& SetContent(const std::string& text);
  CommonNotify& SetContentVisible(bool visible);
  CommonNotify& SetContentMaxLine(unsigned int lines);

  CommonNotify& SetCloseBtnVisible(bool visible);
  CommonNotify& SetPositiveBtnText(const std::string& text);
  CommonNotify& SetPositiveBtnVisible(bool visible);
  CommonNotify& SetPositiveBtnVisibleIfContentOverflow(bool visible);
  CommonNotify& SetNegativeBtnText(const std::string& text);
  CommonNotify& SetNegativeBtnVisible(bool visible);

  // These set the callbacks ("blocks") for a click on each button.
  CommonNotify& SetPositiveBtnBlock(std::function<void()> callback);
  CommonNotify& SetNegativeBtnBlock(std::function<void()> callback);

  // Sets the callback for the removal of the card. The client defines the reasons; Remove() sends 5.
  CommonNotify& SetNotifyRemoveBlock(std::function<void(int reason)> callback);

  CommonNotify& SetCustomClickBlock(std::function<void(std::string)> callback);

  CommonNotify& SetPositionY(unsigned int y);
  CommonNotify& SetShowPageScheme(const std::string& page);
  CommonNotify& SetTimeout(uint64_t ms);

  // Attaches a copy of `data` to the card.
  CommonNotify& SetExtData(const Variant* data);

  // Returns null if no data is attached.
  Variant GetExtraData();

  void Show();

  // Applies the builder's current values to a card that is already shown.
  void Update();

  void Remove();
  bool IsShowing() const;

 private:
  CommonNotify& Set(const char* key, Variant value);

  NotificationFields fields_;
};

}  // namespace velmo_common::utils::inmeetingnotification
