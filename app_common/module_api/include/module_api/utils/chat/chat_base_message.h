#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo {

// Converts one kind of chat message into the map that a chat view shows. This class handles what all kinds have in
// common, and derived classes parse the content. ChatMessageTools selects the kind for a message. Main thread only.
class VELMO_EXPORT ChatBaseMessage {
 public:
  explicit ChatBaseMessage(int32_t elem_type);
  virtual ~ChatBaseMessage();

  // Returns the items that make up the content of `message`, as an array of maps with an "item_type". A kind may write
  // a description of an attached file into `file_info`. The default returns an empty array, because text is parsed by
  // ChatUtils::ParseEmojiTextMixedMessage().
  virtual Variant onParseContent(const Variant& message, Variant& file_info);

  // Returns the UI message: {msg_sender, msg_receiver, msg_format_time: string, msg_is_self: bool, msg_content: array
  // of items}, and the ids and other details of `message`. `view_flag` shows the sender's name on all of the user's own
  // messages. It also hides the progress bar of file transfers, and the buttons that cancel or resend an upload.
  Variant BuildUIMessage(const Variant& message, bool view_flag);

 protected:
  int32_t elem_type_;
  bool view_flag_ = false;  // The flag of the current conversion.

 private:
  void SetPrivateChatUserInfo(Variant& ui_message, const Variant& message, int* receiver_type);
  void SetRevokedContent(Variant& ui_message, const std::string& sender_name);
};

}  // namespace velmo
