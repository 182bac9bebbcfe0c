#pragma once

#include "framework/models/ids.h"

namespace models::notification_card {

// A test presses a card's button by running the callback that it was shown with:
//
//   const Variant card = client.Calls(models::notification_card::kShow).back();
//   (*static_cast<std::function<void()>*>(card["positive_block"].AsPtr()))();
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
