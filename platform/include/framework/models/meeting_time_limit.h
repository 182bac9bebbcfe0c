#pragma once

#include "framework/models/ids.h"

namespace models::meeting_time_limit {

enum Call : int {
  kUsePromotionCard = 1,  // P2PCall, target = subscriber key; {from_entrance: string} -> none; replies with event
                          // kPromotionCardUsed
  kGetLimitInfo = 2,      // none, or {force_refresh: bool} -> {limit_start_time, limit_end_time, start_time: uint64 (s,
                          // server clock), meeting_limit_grade: uint64, used_promotion_card_num: uint32}
};

enum Event : int {
  kLimitInfoUpdated = 1,   // as the result of kGetLimitInfo
  kPromotionCardUsed = 3,  // {err_msg: string (empty = success)}
};

constexpr Id ModelOf(Call) { return kMeetingTimeLimit; }
constexpr Id ModelOf(Event) { return kMeetingTimeLimit; }

}  // namespace models::meeting_time_limit
