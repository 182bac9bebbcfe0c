/*
 * Receives chat messages while its view is attached, and passes on the text messages in the form
 * that the view shows.
 */
#include "view_models/chat_panel.h"

#include <string>

#include "framework/models/ids.h"
#include "module_api/utils/chat/chat_message_tools.h"
#include "module_api/utils/chat/chat_utils.h"
#include "protocol.h"

using velmo::ChatUtils;
using velmo::Variant;
using velmo_common::utils::Handler;

void ChatPanel::OnViewAttached(const Variant* view_params) {
  StatefulViewModel::OnViewAttached(view_params);
  events_.Subscribe({{models::kChat, kChatMessagesReceived, Handler(this, &ChatPanel::OnMessagesReceived)}});
}

void ChatPanel::OnViewDetached() {
  // Ends the subscription first, so that no message arrives while the view is being detached.
  events_.Drop();
  StatefulViewModel::OnViewDetached();
}

void ChatPanel::OnMessagesReceived(const Variant* payload) {
  if (!payload || !payload->IsArray()) return;
  // The payload is const, but the helpers below take messages that they can modify.
  Variant messages = *payload;
  ChatUtils::FilterSystemMessage(messages);
  for (Variant& message : messages.AsArray()) {
    ChatUtils::FindRealMessage(&message);
    // The type is read only now because the call above may have changed the message.
    if (message.GetInt32("chat_type") != velmo::Chat::kChatElemBizTypeText) continue;

    Variant shown =
        velmo::ChatMessageTools::ConvertToUIMsg(velmo::Chat::kChatElemBizTypeText, message, /*view_flag=*/false);
    if (shown["msg_content"].Empty()) {  // A revoked message has its content already.
      std::string no_tip;
      shown.Set("msg_content", ChatUtils::ParseEmojiTextMixedMessage(message["message_elem_array"].AsArray(), no_tip));
    }
    // Written once for each message, so a payload with three text messages produces three writes.
    SetPropValue(kNewMessage, shown);
  }
}
