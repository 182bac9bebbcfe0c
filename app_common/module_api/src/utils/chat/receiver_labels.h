#pragma once

#include <cstdint>
#include <string>

#include "module_api/utils/chat/chat_types.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/variant.h"
#include "utils/chat/message_record.h"

// The texts that tell whom a message was sent to.
namespace velmo::chat {

constexpr int kSendToText = 0x160FA156_id;
constexpr int kEveryoneText = 0x700BDC3C_id;
constexpr int kPrivateText = 0x0ACE08D7_id;
constexpr int kWaitingRoomPrivateText = 0xB5A60BB7_id;

// Returns the id of the text that marks a private message in a room of this type.
inline int PrivateTextId(int32_t room_type) {
  return room_type == kWaitingRoom ? kWaitingRoomPrivateText : kPrivateText;
}

inline std::string FormatPrivateLabel(const std::string& text) { return " (" + text + ")"; }

inline bool IsForEveryone(int receiver_type) {
  return receiver_type == Chat::kChatReceiverTypeEveryone || receiver_type == Chat::kChatReceiverTypeWholeAudience;
}

// Writes the receiver line of a UI message: "send_to_label", "msg_receiver" and "receiver_color".
void SetReceiverLine(Variant& ui_message, const std::string& name);

}  // namespace velmo::chat
