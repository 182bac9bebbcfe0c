#pragma once

#include "framework/models/ids.h"

namespace models::private_chat {

enum Call : int {
  kSetPartner = 0,               // a user record (map) -> the call's bool
  kGetPartner = 1,               // -> {unique_id, app_id, app_uid, nickname: string, status: int32 (a
                                 // velmo::Chat::ChatReceiverType)}; null = nobody chosen
  kGetAttendeeHistory = 2,       // -> any, forwarded
  kAreImTipsEnabled = 6,         // -> the call's bool
  kIsAutoSetPartnerEnabled = 7,  // -> the call's bool
};

constexpr Id ModelOf(Call) { return kPrivateChat; }

}  // namespace models::private_chat
