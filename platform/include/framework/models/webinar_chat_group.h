/*
 * Defines the call that reads a group id string from kWebinarChatGroup.
 */
#pragma once

#include "framework/models/ids.h"

namespace models::webinar_chat_group {

enum Call : int {
  kGetGroupId = 4,  // -> string
};

constexpr Id ModelOf(Call) { return kWebinarChatGroup; }

}  // namespace models::webinar_chat_group
