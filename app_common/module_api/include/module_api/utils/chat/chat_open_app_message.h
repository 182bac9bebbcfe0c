#pragma once

#include "module_api/export.h"
#include "module_api/utils/chat/chat_base_message.h"

namespace velmo {

// Converts the cards with which participants share an app.
class VELMO_EXPORT ChatOpenAppMessage : public ChatBaseMessage {
 public:
  ChatOpenAppMessage();

  // Returns one card item, or an empty array if the message contains no card.
  Variant onParseContent(const Variant& message, Variant& file_info) override;
};

}  // namespace velmo
