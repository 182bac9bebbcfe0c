#pragma once

#include "framework/models/ids.h"

namespace models::message_bar {

enum Call : int {
  kShow = 0,       // {token: uint64, type: int32, timeout: int32 (-1 = none) or uint64 (ms), content,
                   // link_content: string, link_block, close_block: pointer to std::function<void()>,
                   // message_remove_block: pointer to std::function<void(int)>, further keys} -> bool, not read
  kUpdate = 1,     // as kShow, the whole map -> bool, not read
  kRemove = 2,     // as kShow, with remove_reason: 5
  kIsShowing = 3,  // as kShow -> bool
};

constexpr Id ModelOf(Call) { return kMessageBar; }

}  // namespace models::message_bar
