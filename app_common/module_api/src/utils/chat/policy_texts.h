#pragma once

#include "module_api/utils/foundation/localized_text.h"

// The texts that explain how the meeting's chat policy restricts private messages.
namespace velmo::chat {

constexpr int kPublicChatOnlyText = 0x3CC5628F_id;
constexpr int kNoChatText = 0x40B834D4_id;

}  // namespace velmo::chat
