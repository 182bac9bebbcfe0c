#pragma once

#include "framework/models/ids.h"

namespace models::tips {

enum Call : int {
  kShowAlert = 4,        // {priority: uint32, title, content: string, topmost, modal: bool, positive_text,
                         // negative_text, url, instance_id, cancel_url, cancel_instance_id: string (each optional),
                         // use_inner_webview, cancel_use_inner_webview: bool (each optional)}
  kShowToast = 5,        // {content: string, icon: int32, duration: int32 (ms), flags: int32 (optional)}
  kAccountSwitched = 9,  // as kShowToast
};

constexpr Id ModelOf(Call) { return kTips; }

}  // namespace models::tips
