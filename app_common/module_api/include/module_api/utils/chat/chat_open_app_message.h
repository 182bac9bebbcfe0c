#pragma once

#include "module_api/export.h"
#include "module_api/utils/chat/chat_base_message.h"

namespace velmo {

// Converts the cards with which participants share an app.
class VELMO_EXPORT ChatOpenAppMessage : public ChatBaseMessage {
 public:
  ChatOpenAppMessage();

  // Returns one card item, or an empty array if the message contains no card.
  //
  // All of the card's URLs are the sender's, so check them before you load or open them. The image, the icons and the
  // app's "url" are empty if they were "file:" URLs or network or device paths. The access rights "power_flag" and
  // "open_debug" are removed from "app_info".
  Variant onParseContent(const Variant& message, Variant& file_info) override;
};

}  // namespace velmo
