#pragma once

#include <cstdint>
#include <string>

#include "base/variant.h"

namespace TypedBizModel::ChatCacheMessage {

// Each Has tells whether the key is there; each Get answers the default (empty, 0, false, a null Variant) when the key
// is missing or null. The key is the name in lower snake case: GetMsgId reads "msg_id".

class InMeetingInfo : public base::variant::Variant {
 public:
  InMeetingInfo() = default;
  explicit InMeetingInfo(base::variant::Variant value);

  int32_t GetRoomType() const;  // 1 waiting room
  bool HasRoomType() const;
  int32_t GetReceiverType() const;  // velmo::Chat::ChatReceiverType
  bool HasReceiverType() const;
};

// A chat message as the chat cache keeps it: a map Variant without further data, also readable as one.
// The cache's look-up answers the address of its own MessageInfo; it is valid while the cache keeps the message.
class MessageInfo : public base::variant::Variant {
 public:
  MessageInfo() = default;
  explicit MessageInfo(base::variant::Variant value);
  static const MessageInfo& Empty();  // a null value, answered for a message that is not there

  std::string GetMsgId() const;
  bool HasMsgId() const;
  int32_t GetMessageStatus() const;  // 6 revoked
  bool HasMessageStatus() const;
  int32_t GetChatType() const;
  bool HasChatType() const;
  std::string GetMsgFormatTime() const;  // ready to show
  bool HasMsgFormatTime() const;
  bool GetIsFromSelf() const;
  bool HasIsFromSelf() const;
  std::string GetChatTips() const;
  bool HasChatTips() const;
  bool GetIsTargetedMsg() const;  // sent to several chosen people
  bool HasIsTargetedMsg() const;
  base::variant::Variant GetTargetedMsgInfo() const;  // map
  bool HasTargetedMsgInfo() const;
  base::variant::Variant GetMsgReceiver() const;  // map; private messages only
  bool HasMsgReceiver() const;
  base::variant::Variant GetMsgSender() const;  // map
  bool HasMsgSender() const;
  int32_t GetConvType() const;  // velmo::Chat::ChatConversationType
  bool HasConvType() const;
  InMeetingInfo GetInMeetingInfo() const;
  bool HasInMeetingInfo() const;
};

}  // namespace TypedBizModel::ChatCacheMessage

namespace TypedBizModel::MultiJoinUserIdentify {

// A holder of one Variant: the map of media states that the multi-join identify model answers.
struct MediaStateTypeResult {
  explicit MediaStateTypeResult(base::variant::Variant value);
  base::variant::Variant value;
};

}  // namespace TypedBizModel::MultiJoinUserIdentify
