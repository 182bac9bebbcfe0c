#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/in_meeting/notifications/notification_fields.h"
#include "velmosdk/client_types.h"

namespace velmo_common::utils::inmeetingmessage {

// Builds and shows a message bar in the meeting:
//
//   bar_.SetContent(text).SetCloseBtnVisible(true).SetCloseBtnBlock([this] { OnClosed(); }).Show();
//
// The builder owns the callbacks, and destroying it does not remove the bar. If you set a callback, keep the builder or
// a copy of it alive until you have called Remove(), or until the callback of SetNotifyRemoveBlock() reports that the
// user or a timeout has removed the bar. If you set only other callbacks, always call Remove(), even if the bar may
// have timed out.
//
// A copy refers to the same bar, but changing one builder does not change the other. Before you assign the builder of
// another bar to this one, call Remove(). Otherwise, you can no longer remove the old bar, and its callbacks may still
// run. Main thread only.
class VELMO_EXPORT CommonMessage {
 public:
  // The bar starts out with an icon, without buttons and without a timeout.
  explicit CommonMessage(velmo::InMeeting::Message::MessageType type);

  CommonMessage& SetContent(const std::string& text);
  CommonMessage& SetLinkContent(const std::string& text);
  CommonMessage& SetIconVisible(bool visible);
  CommonMessage& SetCloseBtnVisible(bool visible);
  CommonMessage& SetLinkBtnVisible(bool visible);
  CommonMessage& SetTimeout(uint64_t ms);

  CommonMessage& SetLinkBtnBlock(std::function<void()> callback);
  CommonMessage& SetCloseBtnBlock(std::function<void()> callback);
  CommonMessage& SetNotifyRemoveBlock(std::function<void(int reason)> callback);

  void Show();

  // Applies the builder's current values to a bar that is already shown.
  void Update();

  void Remove();
  bool IsShowing() const;

 private:
  CommonMessage& Set(const char* key, Variant value);

  NotificationFields fields_;
};

}  // namespace velmo_common::utils::inmeetingmessage
