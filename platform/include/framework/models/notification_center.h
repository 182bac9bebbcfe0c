#pragma once

#include "framework/models/ids.h"

namespace models::notification_center {

enum Call : int {
  kShow = 0,       // {notification_type, notification_status: int32, extension_id, extension_module,
                   // notification_description, hyperlink_description, action_button_title: string, interactive_block:
                   // pointer to std::function<void(int)> (0 action button, 1 hyperlink, 4 closed), further keys}
  kUpdate = 1,     // as kShow, the whole map; also shows a new entry
  kRemove = 2,     // as kShow
  kIsEnabled = 3,  // -> bool
};

constexpr Id ModelOf(Call) { return kNotificationCenter; }

}  // namespace models::notification_center
