#include "module_api/utils/chat/chat_image_message.h"

#include <cstdint>
#include <string>

#include "framework/models/chat.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "util/file.h"
#include "utils/chat/chat_paths.h"
#include "utils/chat/message_record.h"
#include "utils/in_meeting/received_paths.h"

namespace velmo {
namespace {

Variant QueryDownloadStatus(const Variant& message) {
  Variant query;
  if (message.Has("local_msg_id")) query.Set("local_msg_id", chat::IdText(message["local_msg_id"]));
  query.Set("meeting_id", message.Has("meeting_id") ? message.GetString("meeting_id") : chat::CurrentMeetingId());
  return velmo_common::utils::AskModelMap(models::chat::kGetPictureDownloadStatus, query);
}

// Writes the fields of one size of the picture. `size` is "thumb", "large" or "orig".
void SetSizeFields(const std::string& size, const Variant& message, const Variant& download_status, Variant& item) {
  const Variant& element = chat::FirstElementOf(message);
  const std::string prefix = "image_elem_" + size;
  const std::string url = element.GetString(prefix + "_url"), id = element.GetString(prefix + "_id");
  item.Set(size + "_url", velmo_common::utils::SafeUrl(url));
  item.Set(size + "_id", id);

  const int32_t width = element.GetInt32(prefix + "_pic_width"), height = element.GetInt32(prefix + "_pic_height");
  if (width != 0 && height != 0) {
    item.Set(size + "_width", width);
    item.Set(size + "_height", height);
  }

  const std::string path = chat::UsablePath(message, element.GetString(prefix + "_path"));
  const std::string status_key = size + "_download_status";
  const bool is_stored = !url.empty() && !id.empty() && util::file::IsFileExist(path);
  if (is_stored) item.Set(size + "_path", path);
  item.Set(status_key, is_stored ? 0 : download_status.GetUint64(status_key));
}

}  // namespace

ChatImageMessage::ChatImageMessage() : ChatBaseMessage(chat::kImageElement) {}

Variant ChatImageMessage::onParseContent(const Variant& message, Variant& file_info) {
  // A message without elements is treated like an image element without fields.
  const Variant& element = chat::FirstElementOf(message);
  if (!chat::ElementsOf(message).empty() && chat::TypeOf(element) != elem_type_) return VariantArray{VariantMap{}};

  Variant item = VariantMap{{"item_type", chat::kImageItem}};
  const Variant download_status = QueryDownloadStatus(message);
  for (const char* size : {"thumb", "large", "orig"}) SetSizeFields(size, message, download_status, item);
  if (item.Has("orig_path")) VELMO_LOG(Trace) << "<IM> orig_path << " << item.GetString("orig_path");

  const std::string path = chat::UsablePath(message, element.GetString("image_elem_orig_path"));
  if (util::file::IsFileExist(path) && util::file::IsFileValid(path)) item.Set("send_orig_path", path);
  return VariantArray{item};
}

}  // namespace velmo
