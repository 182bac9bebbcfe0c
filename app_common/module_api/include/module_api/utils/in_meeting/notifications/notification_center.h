#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/in_meeting/notifications/notification_fields.h"
#include "velmosdk/client_types.h"

namespace velmo_common::utils::inmeetingnotificationcenter {

// Builds and shows an entry in the meeting's notification centre:
//
//   entry_.SetDescription(text).SetInteractiveBlock([this](int action) { OnAction(action); }).Show();
//
// The builder owns the callback, and destroying it does not remove the entry. If you set a callback, keep the builder
// or a copy of it alive until you have called Remove(). Call it even if the user has closed the entry or the entry has
// hidden itself. Otherwise, the callback is kept as long as the builder.
//
// A copy refers to the same entry, but changing one builder does not change the other. Before you assign the builder of
// another entry to this one, call Remove(). Otherwise, you can no longer remove the old entry, and its callback may
// still run. Main thread only.
class VELMO_EXPORT NotificationCenter {
 public:
  // Returns whether the notification centre is enabled.
  static bool NotificationCenterEnable();

  // The entry starts out with the centre's common view and a close button.
  NotificationCenter(velmo::InMeeting::NotificationCenter::NotificationType type,
                     velmo::InMeeting::NotificationCenter::NotificationStatus status);

  // Call before Show() to use an extension's view instead of the common one. Does nothing if either argument is empty.
  NotificationCenter& SetExtensionInfo(const std::string& extension_id, const std::string& extension_module);

  NotificationCenter& SetDescription(const std::string& text);

  // An empty text removes the element.
  NotificationCenter& SetBoldDescription(const std::string& text);
  NotificationCenter& SetHyperlinkDescription(const std::string& text);
  NotificationCenter& SetHyperlinkDescriptionV2(const std::string& text);
  NotificationCenter& SetActionButtonTitle(const std::string& text);
  NotificationCenter& SetPositiveText(const std::string& text);
  NotificationCenter& SetNegativeText(const std::string& text);
  NotificationCenter& SetCustomIconPath(const std::string& path);

  NotificationCenter& SetCloseButtonVisible(bool visible);

  // `action` is 0 for the action button, 1 for the hyperlink and 4 if the entry was closed.
  NotificationCenter& SetInteractiveBlock(std::function<void(int action)>&& callback);

  // Pass 0 to keep the entry until it is removed.
  NotificationCenter& SetAutoHideTimeInterval(uint64_t interval);

  bool isAutoDismiss() const;

  void Show();

  // Applies the builder's current values to the entry, and shows the entry if it is new.
  void Update();

  void Remove();

 private:
  NotificationCenter& SetCommonUIEnable(bool enable);
  NotificationCenter& Set(const char* key, Variant value);

  // Removes `key` if `value` is null or an empty string.
  NotificationCenter& SetOrRemove(const char* key, Variant value);

  NotificationFields fields_;
};

}  // namespace velmo_common::utils::inmeetingnotificationcenter
