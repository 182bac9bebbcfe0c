#pragma once

#include "framework/models/ids.h"

namespace models::notification_card {

enum Call : int {
  kShow = 0,       // {token: uint64, type, icon: int32, title, content, positive_text, negative_text: string, timeout:
                   // uint64 (ms), positive_block, negative_block: pointer to std::function<void()>,
                   // notify_remove_block: pointer to std::function<void(int)>, custom_click_block: pointer to
                   // std::function<void(std::string)>, further keys}
  kUpdate = 1,     // as kShow, the whole map
  kRemove = 2,     // as kShow, with remove_reason: 5
  kIsShowing = 3,  // as kShow -> bool
};

constexpr Id ModelOf(Call) { return kNotificationCard; }

}  // namespace models::notification_card
