#pragma once

#include "module_api/export.h"
#include "module_api/utils/chat/chat_base_message.h"

namespace velmo {

// Converts messages that contain a picture.
class VELMO_EXPORT ChatImageMessage : public ChatBaseMessage {
 public:
  ChatImageMessage();

  // Returns one item with the id, URL, dimensions, local file and download status of each size of the picture. The item
  // is an empty map if the first element is not an image.
  //
  // The ids, URLs and paths may be the sender's. A URL is empty if it was a "file:" URL or a network or device path. In
  // another person's message, paths that are URLs, or network or device paths outside the IM folders, are left out.
  Variant onParseContent(const Variant& message, Variant& file_info) override;
};

}  // namespace velmo
