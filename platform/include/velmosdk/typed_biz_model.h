#pragma once

#include <cstdint>
#include <string>

#include "base/variant.h"

// Typed views of Variant records that the client's models return.

namespace TypedBizModel::ChatCacheMessage {

// Each accessor reads the key with its name in snake case: GetMsgId() reads "msg_id". Has...() returns whether the key
// exists. Get...() returns "", 0, false or a null Variant if the key is missing or null.

class InMeetingInfo : public base::variant::Variant {
 public:
  InMeetingInfo() = default;
  explicit InMeetingInfo(base::variant::Variant value);

  int32_t GetRoomType() const;  // 1 is the waiting room.
  bool HasRoomType() const;
  int32_t GetReceiverType() const;  // A velmo::Chat::ChatReceiverType.
  bool HasReceiverType() const;
};

// A message in the chat cache. It is a map Variant with no additional data, and can also be read as one. The cache
// returns pointers to its own MessageInfo objects, which are valid until it next changes.
class MessageInfo : public base::variant::Variant {
 public:
  MessageInfo() = default;
  explicit MessageInfo(base::variant::Variant value);

  // Returns a null value, which represents a missing message.
  static const MessageInfo& Empty();

  std::string GetMsgId() const;
  int32_t GetMessageStatus() const;  // 6 means revoked.
  int32_t GetChatType() const;
  std::string GetMsgFormatTime() const;  // Formatted for display.
  bool GetIsFromSelf() const;
  std::string GetChatTips() const;
  bool GetIsTargetedMsg() const;                      // Whether it was sent to several selected users.
  base::variant::Variant GetTargetedMsgInfo() const;  // A map.
  bool HasTargetedMsgInfo() const;
  base::variant::Variant GetMsgReceiver() const;  // A map. Only in private messages.
  bool HasMsgReceiver() const;
  base::variant::Variant GetMsgSender() const;  // A map.
  bool HasMsgSender() const;
  int32_t GetConvType() const;  // A velmo::Chat::ChatConversationType.
  bool HasConvType() const;
  InMeetingInfo GetInMeetingInfo() const;
};

}  // namespace TypedBizModel::ChatCacheMessage
