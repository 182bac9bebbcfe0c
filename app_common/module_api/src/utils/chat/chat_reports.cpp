// Builds the analytics properties of chat messages and chat actions.

#include <cstdint>
#include <map>
#include <string>
#include <utility>

#include "module_api/utils/chat/chat_utils.h"
#include "module_api/utils/chat/private_chat.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/in_meeting/meeting_settings.h"
#include "module_api/utils/members/webinar.h"
#include "util/file.h"
#include "utils/chat/chat_paths.h"
#include "utils/chat/message_record.h"
#include "utils/foundation/one_of.h"

namespace velmo {
namespace {

using namespace Chat;
using namespace velmo_common::utils;
using Properties = std::map<std::string, std::string>;

// Where a chat takes place.
constexpr char kNoReceiver[] = "0";
constexpr char kInMeeting[] = "1";
constexpr char kInWaitingRoom[] = "2";

// The "emoji_mold" of a message.
constexpr char kSingleEmoji[] = "1";
constexpr char kOnlyEmojis[] = "2";
constexpr char kEmojisAndText[] = "3";

// Values of "message_send_from_type".
constexpr int32_t kNoSource = -1;
// Reported as "message_source" when a message names no source. The "clk_path" property looks at
// the raw value, so a message without a source gets "message_source" 2 but no "clk_path".
constexpr int32_t kDefaultSource = 2;
constexpr int32_t kClickPaths[] = {1, 2};

// These numbers are sent in the reports, so changing one would change the meaning of the data.
// They are written out to keep them independent of the order.
enum ReportedRole { kReportedHost = 0, kReportedCoHost = 1, kReportedPanelist = 2, kReportedAttendee = 3 };

void AddPictureProperties(const Variant& message, bool own_path, const std::string& path, const std::string& meeting_id,
                          Properties& properties) {
  const Variant& element = chat::FirstElementOf(message);
  // `file` is the picture that gets measured. `path` serves to find it and, through its name, to
  // tell the type.
  const std::string file = chat::UsablePath(message, ChatUtils::GetMsgFilePath(own_path, element, path, meeting_id));
  const bool exists = util::file::IsFileExist(file);
  VELMO_LOG(Trace) << "file_path= " << file << ", " << exists << " , " << path;
  if (!path.empty())
    VELMO_LOG(Trace) << "download_path is exist : " << util::file::IsFileExist(chat::UsablePath(message, path));

  properties["file_format"] = std::to_string(element.GetUint64("image_elem_format", chat::kUnknownFormat));
  // The size on disk is preferred. Otherwise the size stated in the message is reported: for
  // "thumb_1700_H.png" that of the thumb, and for a name starting with "large" or "original" that
  // of the original. A name without a known prefix counts as a thumb.
  if (exists) {
    uint64_t size = 0;
    util::file::GetFileLength(file, size);
    properties["file_size"] = std::to_string(size);
  } else {
    const bool is_thumb = ChatUtils::GetDownloadType(path) == ChatUtils::download_type_thumb();
    properties["file_size"] =
        std::to_string(element.GetInteger(is_thumb ? "image_elem_thumb_pic_size" : "image_elem_orig_pic_size"));
  }
}

void AddEmojiProperties(const VariantArray& elements, int32_t chat_type, Properties& properties) {
  bool has_text = false;
  std::string emoji_name;
  for (const Variant& element : elements) {
    // The loop looks at every element, as text may come before or after an emoji. If there are
    // several emojis, the last one provides the name.
    has_text |= chat::TypeOf(element) == chat::kTextElement;
    if (chat::TypeOf(element) == chat::kFaceElement) emoji_name = element.GetString("face_elem_buf");
  }
  // A message of type kChatElemBizTypeFace is reported as "1" whatever its elements are. For the
  // other emoji type, a text and two faces A and B give "3" with the name of B, and the same faces
  // without text give "2".
  properties["emoji_mold"] = chat_type == kChatElemBizTypeFace ? kSingleEmoji : has_text ? kEmojisAndText : kOnlyEmojis;
  properties["emoji_name"] = emoji_name;
}

// `elements` must not be empty, since front() and back() are undefined then. GetReportInfo()
// returns before this call in that case.
void AddReceiverProperties(const VariantArray& elements, int32_t chat_type, Properties& properties) {
  const bool is_red_packet = ChatUtils::IsRedPacketOrReceiptType(chat_type);
  if (is_red_packet && !chat::IsCustomElement(elements.front())) return;
  // The receiver is in JSON text inside the last element. The parsed value needs a variable of its
  // own because `receiver` refers into it.
  const Variant json =
      Variant::FromJsonStr(elements.back().GetString(is_red_packet ? "custom_elem_data" : "custom_elem_desc"));
  const Variant& receiver = json["private_chat_user_info"];
  // Without receiver data both properties are left out and not reported as empty.
  if (!receiver.IsMap()) return;
  properties["to_appid"] = receiver.GetString("app_id");
  properties["to_uid"] = receiver.GetString("app_uid");
}

}  // namespace

// Adds to `properties` and replaces entries of the same name, but leaves any others in place. The
// properties that need no elements come first, so that a message without elements still has them.
void ChatUtils::GetReportInfo(Variant message, Properties& properties, bool own_path, const std::string& path,
                              const std::string& conversation_id, std::string meeting_id) {
  const int32_t chat_type = message.GetInt32("chat_type");
  const int32_t source = message.GetInt32("message_send_from_type", kNoSource);
  const bool is_private = message.GetUint64("message_conv_type") == kChatConversationTypePrivate;
  const bool has_emojis = chat_type == kChatElemBizTypeFace || chat_type == kChatElemBizTypeTextWithFaces;
  properties["chat_setting"] = std::to_string(meetingsettings::GetAllowChatPolicy());
  properties["chat_private"] = is_private ? "1" : "0";
  properties["message_type"] = std::to_string(chat_type);
  properties["situation"] = GetSituation(message, conversation_id);
  properties["message_source"] = std::to_string(source == kNoSource ? kDefaultSource : source);
  // The raw source is tested, before the default replaces a missing one, so only a source that the
  // message really names is reported as a click path.
  if (has_emojis && IsOneOf(source, kClickPaths)) properties["clk_path"] = std::to_string(source);

  const VariantArray& elements = chat::ElementsOf(std::as_const(message));
  // The helpers below read the first or last element and rely on this return.
  if (elements.empty()) return;
  if (chat_type == kChatElemBizTypeImage) AddPictureProperties(message, own_path, path, meeting_id, properties);
  if (has_emojis) AddEmojiProperties(elements, chat_type, properties);
  if (is_private) AddReceiverProperties(elements, chat_type, properties);
}

// The waiting room is reported in two cases: the local user is in it, or is a host or co-host and
// the message belongs to `conversation_id`. For anyone else, the same message counts as in the
// meeting.
std::string ChatUtils::GetSituation(const Variant& message, const std::string& conversation_id) {
  if (IsWaitingRoom()) return kInWaitingRoom;
  const bool in_conversation = message["message_conv_id"] == Variant(conversation_id);
  return in_conversation && (IsSelfCoHost() || IsSelfHost()) ? kInWaitingRoom : kInMeeting;
}

std::string ChatUtils::GetChatCondition(bool waiting_room, const Variant* selection) {
  // With `waiting_room` set, only the place of the local user counts and `selection` is ignored.
  if (waiting_room) return IsWaitingRoom() ? kInWaitingRoom : kInMeeting;
  if (!selection) return kInMeeting;
  const ChatReceiverType type = privatechatrecord::GetChatReceiverType(*selection);
  if (type == kChatReceiverTypeWaitingRoom || type == kChatReceiverTypeWaitingUser) return kInWaitingRoom;
  // A selection without a receiver is reported as "0", while no selection at all gave "1" above.
  // Types other than the two for the waiting room count as in the meeting.
  return type == kChatReceiverTypeNone ? kNoReceiver : kInMeeting;
}

// The operator's role is reported only if there is one. Otherwise GetChatActionReportType() would
// turn the missing role into an attendee.
void ChatUtils::ReportChatAction(const std::string& event, velmosdk::RoleType role, velmosdk::RoleType operator_role) {
  Properties properties{{"webinar_role", std::to_string(GetChatActionReportType(role))}};
  if (operator_role != velmosdk::kRoleTypeNone)
    properties["webinar_ope_role"] = std::to_string(GetChatActionReportType(operator_role));
  analytics::LogEventWithProperties(event, std::move(properties));
}

int ChatUtils::GetChatActionReportType(velmosdk::RoleType role) {
  if (role == velmosdk::kRoleTypeCoHost) return kReportedCoHost;
  if (role == velmosdk::kRoleTypeHost) return kReportedHost;
  // Reached only by roles that are neither host nor co-host. A role that is not a panelist either,
  // such as none, is reported as an attendee.
  return webinar::IsWebinarPanelist(role) ? kReportedPanelist : kReportedAttendee;
}

}  // namespace velmo
