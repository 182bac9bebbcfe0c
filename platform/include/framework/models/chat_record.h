#pragma once

#include "framework/models/ids.h"

// The library also forwards function numbers that its callers supply.
namespace models::chat_record {

enum Call : int {
  kUpdateMessage = 12,  // the message record (map)
};

constexpr Id ModelOf(Call) { return kChatRecord; }

}  // namespace models::chat_record
