#pragma once

#include "framework/models/ids.h"

namespace models::meeting_list {

enum Call : int {
  kCollectMeeting = 0,  // {meeting_id: uint64, password: string, customer_data, webinar_token: string (only in the
                        // first request)} -> none; false = rejected, else replies with event kMeetingCollected
};

enum Event : int {
  kMeetingCollected = 2,  // {meeting_id: uint64, ret_code: int32 (0 = success), ret_msg: string}
};

constexpr Id ModelOf(Call) { return kMeetingList; }
constexpr Id ModelOf(Event) { return kMeetingList; }

}  // namespace models::meeting_list
