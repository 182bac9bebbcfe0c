/*
 * Checks that the chat panel shows a notice naming the sender in place of a revoked message's
 * text.
 */
#include "view_models/chat_panel.h"

#include <gtest/gtest.h>

#include <memory>

#include "framework/models/ids.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "protocol.h"
#include "testing/client.h"

namespace {

using platform_test::Map;
using velmo_common::utils::operator""_id;

TEST(ChatPanel, ShowsWhoRevokedAMessageInsteadOfItsText) {
  platform_test::Client client;
  // The text begins with a space because the nickname is put directly before it, which gives
  // "Grace recalled a message".
  client.texts = {{0x7BAF9134_id, " recalled a message"}};
  framework::Resource::InitInstance();
  auto& panel = client.Show(std::make_shared<ChatPanel>());
  // The message still carries its text, so the exact comparison below fails if "hidden" reaches
  // the panel.
  client.Fire(models::kChat, kChatMessagesReceived, Map(R"([{"message_status": 6, "nickname": "Grace",
                       "message_elem_array": [{"elem_type": 0, "text_elem_content": "hidden"}]}])"));
  EXPECT_EQ(panel[ChatPanel::kNewMessage]["msg_content"],
            Map(R"([{"item_type": 0, "item_content": "Grace recalled a message"}])"));
}

}  // namespace
