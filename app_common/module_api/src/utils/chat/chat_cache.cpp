// Looks up messages in the client's chat cache.

#include "framework/models/chat_cache.h"

#include <string>

#include "module_api/utils/chat/chat_utils.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "utils/in_meeting/received_paths.h"

namespace velmo {
namespace {

// Reads a field of the original picture from the message's content, or else from its image element.
std::string GetPictureField(const std::string& msg_id, const std::string& key) {
  if (msg_id.empty()) return "";
  const Variant& message = ChatUtils::GetMsgInfoPtrById(msg_id);
  if (!message.IsMap()) {
    VELMO_LOG(Error) << "<ChatUtils> message not found, with msg_id=" << msg_id;
    return "";
  }
  if (!message.Has("msg_content")) {
    VELMO_LOG(Error) << "<ChatUtils> msg info not msg_content";
    return "";
  }
  const std::string value = message["msg_content"].GetString(key);
  return value.empty() ? message["origin_msg_content"][0].GetString("image_elem_" + key) : value;
}

}  // namespace

const ChatUtils::MessageInfo& ChatUtils::GetMsgInfoPtrById(std::string msg_id) {
  const void* message = velmo_common::utils::AskModel<Variant>(models::chat_cache::kGetMessage, {}, msg_id).AsPtr();
  return message ? *static_cast<const MessageInfo*>(message) : MessageInfo::Empty();
}

std::string ChatUtils::GetImageMsgOrigId(std::string msg_id) { return GetPictureField(msg_id, "orig_id"); }

std::string ChatUtils::GetImageMsgOrigUrl(std::string msg_id) {
  return velmo_common::utils::SafeUrl(GetPictureField(msg_id, "orig_url"));
}

}  // namespace velmo
