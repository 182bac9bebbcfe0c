#pragma once

#include "framework/models/ids.h"

namespace models::chat_cache {

enum Call : int {
  kGetMessage = 457926284,  // string: message id -> pointer to the message record; false = unknown
};

enum Event : int {
  kMessageRefreshed = 462953855,  // string: message id
  kMessageChanged = 1000870304,   // string: message id
};

constexpr Id ModelOf(Call) { return kChatCache; }
constexpr Id ModelOf(Event) { return kChatCache; }

}  // namespace models::chat_cache
