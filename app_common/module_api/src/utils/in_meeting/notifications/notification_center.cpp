/*
 * Builds an item for the notification center as a map of fields and sends it to that model. An
 * item uses either the common UI, with an id generated here, or an extension that the caller
 * names. Its "extension_id" is also the key under which fields_ records it as shown, so the id
 * should stay the same from Show() to Remove(). Setters change only the map, and Update() sends
 * later changes.
 */
#include "module_api/utils/in_meeting/notifications/notification_center.h"

#include <utility>

#include "framework/models/notification_center.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo_common::utils::inmeetingnotificationcenter {
namespace {

namespace center = models::notification_center;

constexpr char kCommonItemPrefix[] = "extension:app.in_meeting_notification_center_common_item@";
constexpr char kAutoHideKey[] = "auto_hide_time_interval";

// Not atomic, so items must be created on one thread to get different ids.
uint64_t next_common_item = 1;

}  // namespace

bool NotificationCenter::NotificationCenterEnable() { return ReadModelAnswer<Variant>(center::kIsEnabled).AsBoolean(); }

NotificationCenter::NotificationCenter(velmo::InMeeting::NotificationCenter::NotificationType type,
                                       velmo::InMeeting::NotificationCenter::NotificationStatus status) {
  // Each item starts with the common UI and a generated id, which SetExtensionInfo() may replace.
  Set("notification_type", type).Set("notification_status", status).SetCommonUIEnable(true).SetCloseButtonVisible(true);
}

NotificationCenter& NotificationCenter::SetExtensionInfo(const std::string& extension_id,
                                                         const std::string& extension_module) {
  // An extension needs both values. If one is empty, the item keeps the UI and the id that it has.
  if (extension_id.empty() || extension_module.empty()) return *this;
  // Turning the common UI off doesn't clear the generated id and module, so both are overwritten
  // here.
  return SetCommonUIEnable(false).Set("extension_id", extension_id).Set("extension_module", extension_module);
}

NotificationCenter& NotificationCenter::SetDescription(const std::string& text) {
  // An empty text is logged but still stored, because this setter uses Set() and not
  // SetOrRemove().
  if (text.empty()) VELMO_LOG(Error) << "notification description is empty";
  return Set("notification_description", text);
}

NotificationCenter& NotificationCenter::SetBoldDescription(const std::string& text) {
  return SetOrRemove("bold_description", text);
}

NotificationCenter& NotificationCenter::SetHyperlinkDescription(const std::string& text) {
  return SetOrRemove("hyperlink_description", text);
}

NotificationCenter& NotificationCenter::SetHyperlinkDescriptionV2(const std::string& text) {
  return SetOrRemove("hyperlink_description_v2", text);
}

NotificationCenter& NotificationCenter::SetActionButtonTitle(const std::string& text) {
  return SetOrRemove("action_button_title", text);
}

NotificationCenter& NotificationCenter::SetPositiveText(const std::string& text) {
  return SetOrRemove("positive_text", text);
}

NotificationCenter& NotificationCenter::SetNegativeText(const std::string& text) {
  return SetOrRemove("negative_text", text);
}

NotificationCenter& NotificationCenter::SetCustomIconPath(const std::string& path) {
  return SetOrRemove("icon_path", path);
}

NotificationCenter& NotificationCenter::SetCloseButtonVisible(bool visible) {
  return Set("close_button_visible", visible);
}

NotificationCenter& NotificationCenter::SetInteractiveBlock(std::function<void(int)>&& callback) {
  // SetRemoveCallback() wouldn't fit here, since it clears the mark of an item without an id, and
  // these items have one.
  fields_.SetCallback("interactive_block", std::move(callback));
  return *this;
}

NotificationCenter& NotificationCenter::SetAutoHideTimeInterval(uint64_t interval) {
  // Zero becomes an empty Variant, so that the key is removed and not stored as 0. An interval of
  // 3000 is stored and makes isAutoDismiss() true.
  return SetOrRemove(kAutoHideKey, interval > 0 ? Variant(interval) : Variant());
}

// Relies on a missing key being read as 0.
bool NotificationCenter::isAutoDismiss() const { return fields_.map().GetUint64(kAutoHideKey) > 0; }

void NotificationCenter::Show() { fields_.MarkShown().Send(models::kNotificationCenter, center::kShow); }
void NotificationCenter::Update() { fields_.MarkUpdated().Send(models::kNotificationCenter, center::kUpdate); }
// Sends the plain map, without the removal reason that cards and message bars add.
void NotificationCenter::Remove() { fields_.MarkRemoved().Send(models::kNotificationCenter, center::kRemove); }

NotificationCenter& NotificationCenter::SetCommonUIEnable(bool enable) {
  Set("conmon_ui_enable", enable);  // The model expects this spelling.
  if (!enable) return *this;
  // The first item ends in "@1" and the second in "@2". Each call with true takes a new number, so
  // don't call it between Show() and Remove(): the removal would carry an id that was never shown.
  return Set("extension_id", kCommonItemPrefix + std::to_string(next_common_item++)).Set("extension_module", "app");
}

NotificationCenter& NotificationCenter::Set(const char* key, Variant value) {
  fields_.map().Set(key, std::move(value));
  return *this;
}

// A value for which Empty() holds deletes the key, so a setter can take back what an earlier call
// stored.
NotificationCenter& NotificationCenter::SetOrRemove(const char* key, Variant value) {
  if (!value.Empty()) return Set(key, std::move(value));
  fields_.map().Remove(key);
  return *this;
}

}  // namespace velmo_common::utils::inmeetingnotificationcenter
