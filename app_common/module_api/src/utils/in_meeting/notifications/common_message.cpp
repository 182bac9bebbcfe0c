/*
 * Builds a message bar as a map of fields and sends the map to the message bar model. The setters
 * change only the map, so a bar that is already on the screen needs Update() to show a change.
 * Showing, updating and removing go through fields_, which also records whether the bar is shown.
 */
#include "module_api/utils/in_meeting/notifications/common_message.h"

#include <utility>

#include "framework/models/message_bar.h"

namespace velmo_common::utils::inmeetingmessage {
namespace {

namespace bar = models::message_bar;

constexpr int32_t kNoTimeout = -1;

// Not atomic, so messages must be created on one thread to get different tokens.
uint64_t next_token = 1;

}  // namespace

CommonMessage::CommonMessage(velmo::InMeeting::Message::MessageType type) {
  Set("token", next_token++).Set("type", type).Set("timeout", kNoTimeout);
  // Both buttons start hidden. Setting a text or callback doesn't reveal them, so the caller must
  // also make them visible.
  SetIconVisible(true).SetCloseBtnVisible(false).SetLinkBtnVisible(false);
}

CommonMessage& CommonMessage::SetContent(const std::string& text) { return Set("content", text); }
CommonMessage& CommonMessage::SetLinkContent(const std::string& text) { return Set("link_content", text); }
CommonMessage& CommonMessage::SetIconVisible(bool visible) { return Set("icon_visible", visible); }
CommonMessage& CommonMessage::SetCloseBtnVisible(bool visible) { return Set("close_visible", visible); }
CommonMessage& CommonMessage::SetLinkBtnVisible(bool visible) { return Set("link_visible", visible); }
CommonMessage& CommonMessage::SetTimeout(uint64_t ms) { return Set("timeout", ms); }

CommonMessage& CommonMessage::SetLinkBtnBlock(std::function<void()> callback) {
  fields_.SetCallback("link_block", std::move(callback));
  return *this;
}

CommonMessage& CommonMessage::SetCloseBtnBlock(std::function<void()> callback) {
  fields_.SetCallback("close_block", std::move(callback));
  return *this;
}

// SetRemoveCallback() marks the bar as gone before it runs the callback, so the callback may show
// the bar again.
CommonMessage& CommonMessage::SetNotifyRemoveBlock(std::function<void(int)> callback) {
  fields_.SetRemoveCallback("message_remove_block", std::move(callback));
  return *this;
}

// The model writes a result for kShow and kUpdate, so one is passed although it is not needed.
void CommonMessage::Show() { fields_.MarkShown().Ask(models::kMessageBar, bar::kShow); }
void CommonMessage::Update() { fields_.MarkUpdated().Ask(models::kMessageBar, bar::kUpdate); }
// The reason for the removal is added to a copy of the map, so the fields stay as they were for a
// later Show().
void CommonMessage::Remove() { fields_.MarkRemoved().SendRemoval(models::kMessageBar, bar::kRemove); }
bool CommonMessage::IsShowing() const { return fields_.Ask(models::kMessageBar, bar::kIsShowing); }

CommonMessage& CommonMessage::Set(const char* key, Variant value) {
  fields_.map().Set(key, std::move(value));
  return *this;
}

}  // namespace velmo_common::utils::inmeetingmessage
