#pragma once

#include "module_api/export.h"
#include "module_api/utils/chat/chat_base_message.h"

namespace velmo {

// Converts meeting notices.
class VELMO_EXPORT ChatNoticeMessage : public ChatBaseMessage {
 public:
  ChatNoticeMessage();

  // Returns one text item, or an empty array if the message contains no notice.
  Variant onParseContent(const Variant& message, Variant& file_info) override;
};

}  // namespace velmo
