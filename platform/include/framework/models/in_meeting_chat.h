#pragma once

#include "framework/models/ids.h"

namespace models::in_meeting_chat {

enum Call : int {
  kIsNoticeRead = 2,    // -> bool
  kGetBusinessTip = 6,  // {biz_type: int32, default_content: string, further keys} -> {biz_type: int32,
                        // content: string}
};

constexpr Id ModelOf(Call) { return kInMeetingChat; }

}  // namespace models::in_meeting_chat
