#pragma once

#include <cstdint>

// Enumerations of the in-meeting chat. They are read from messages, so they may hold values without an enumerator.
namespace velmo::Chat {

enum ChatConversationType : int32_t {
  kChatConversationTypePrivate = 1,
  kChatConversationTypeGroup = 2,
};

// Says whom a message is sent to.
enum ChatReceiverType : int32_t {
  kChatReceiverTypeNone = 0,
  kChatReceiverTypeUser = 1,
  kChatReceiverTypeEveryone = 2,
  kChatReceiverTypeWaitingRoom = 3,
  kChatReceiverTypePanelists = 4,
  kChatReceiverTypeWholeAudience = 5,  // Like kChatReceiverTypeEveryone, but has its own name in the chat input.
  kChatReceiverTypeWaitingUser = 6,
  kChatReceiverTypeWaitingRoomHost = 7,
  kChatReceiverTypeSideRoom = 8,  // Everyone in a room whose "room_type" is 4.
};

// The "chat_type" of a message.
enum ChatElemBizType : int32_t {
  kChatElemBizTypeText = 0,
  kChatElemBizTypeFace = 1,  // A single emoji.
  kChatElemBizTypeRedPacket = 2,
  kChatElemBizTypeRedPacketReceipt = 3,
  kChatElemBizTypeImage = 4,
  kChatElemBizTypeNotice = 6,
  kChatElemBizTypeOpenApp = 7,
  kChatElemBizTypeFile = 8,
  kChatElemBizTypeRedPacket2 = 9,
  kChatElemBizTypeRedPacketReceipt2 = 10,
  kChatElemBizTypeBusinessText = 11,   // A business message whose text element is shown.
  kChatElemBizTypeTextWithFaces = 12,  // Several emojis, with or without text.
  kChatElemBizTypeBusinessCard = 13,   // A business message whose text element is only a fallback.
};

}  // namespace velmo::Chat

namespace velmo::Chatting {

enum ChatFileIconType : int32_t {
  kChatFileIconTypeUnknown = 0,
  kChatFileIconTypeDocument = 1,
  kChatFileIconTypeSlides = 2,
  kChatFileIconTypeSheet = 3,
  kChatFileIconTypePdf = 4,
  kChatFileIconTypeText = 5,
  kChatFileIconTypeMedia = 6,
  kChatFileIconTypeMindMap = 7,
  kChatFileIconTypePicture = 8,
  kChatFileIconTypeArchive = 9,
};

}  // namespace velmo::Chatting
