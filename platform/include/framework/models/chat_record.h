#pragma once

#include "framework/models/ids.h"

// Callers may also pass in a number of their own.
namespace models::chat_record {

enum Call : int {
  kUpdateMessage = 12,  // the message record (map)
};

constexpr Id ModelOf(Call) { return kChatRecord; }

}  // namespace models::chat_record
