/*
 * Puts typed getters over a Variant that holds a chat message. Each getter reads one fixed string
 * key through the Variant base class and returns it as the type in its signature, so the keys are
 * the contract with the code that builds the message. Nested parts come back as plain Variants,
 * except for the in-meeting part, which is wrapped again as InMeetingInfo.
 */
#include "velmosdk/typed_biz_model.h"

#include <utility>

#include "testing/process_wide.h"

using base::variant::Variant;

namespace TypedBizModel::ChatCacheMessage {

// Takes the value by copy and moves it into the base, so a temporary such as the one in
// GetInMeetingInfo is not copied again. The contents are not checked here.
InMeetingInfo::InMeetingInfo(Variant value) : Variant(std::move(value)) {}

int32_t InMeetingInfo::GetRoomType() const { return GetInt32("room_type"); }
// Tells a missing key apart from a stored value, which the result of GetRoomType alone may not
// show.
bool InMeetingInfo::HasRoomType() const { return Has("room_type"); }
int32_t InMeetingInfo::GetReceiverType() const { return GetInt32("receiver_type"); }
bool InMeetingInfo::HasReceiverType() const { return Has("receiver_type"); }

MessageInfo::MessageInfo(Variant value) : Variant(std::move(value)) {}

// Returns a reference, so the object has to outlive the call; Own keeps it. It is const because
// callers share it.
const MessageInfo& MessageInfo::Empty() { return *platform_test::Own<const MessageInfo>(); }

std::string MessageInfo::GetMsgId() const { return GetString("msg_id"); }
int32_t MessageInfo::GetMessageStatus() const { return GetInt32("message_status"); }
int32_t MessageInfo::GetChatType() const { return GetInt32("chat_type"); }
std::string MessageInfo::GetMsgFormatTime() const { return GetString("msg_format_time"); }
bool MessageInfo::GetIsFromSelf() const { return GetBoolean("is_from_self"); }
std::string MessageInfo::GetChatTips() const { return GetString("chat_tips"); }
bool MessageInfo::GetIsTargetedMsg() const { return GetBoolean("is_targeted_msg"); }
// HasTargetedMsgInfo tests the same key, so the two strings must stay identical.
Variant MessageInfo::GetTargetedMsgInfo() const { return Get("targeted_msg_info"); }
bool MessageInfo::HasTargetedMsgInfo() const { return Has("targeted_msg_info"); }
Variant MessageInfo::GetMsgReceiver() const { return Get("msg_receiver"); }
bool MessageInfo::HasMsgReceiver() const { return Has("msg_receiver"); }
Variant MessageInfo::GetMsgSender() const { return Get("msg_sender"); }
bool MessageInfo::HasMsgSender() const { return Has("msg_sender"); }
int32_t MessageInfo::GetConvType() const { return GetInt32("conv_type"); }
bool MessageInfo::HasConvType() const { return Has("conv_type"); }
// Wraps whatever Get returns without testing the key first. The Has methods of the result tell
// which parts are there.
InMeetingInfo MessageInfo::GetInMeetingInfo() const { return InMeetingInfo(Get("in_meeting_info")); }

}  // namespace TypedBizModel::ChatCacheMessage
