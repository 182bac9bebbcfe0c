#pragma once

#include "framework/models/ids.h"

namespace models::chat_policy {

enum Call : int {
  kGetAuthority = 0,                  // -> {disable_chat: bool, further keys}
  kGetForbiddenUserAuthority = 1,     // -> {disable_chat: bool, further keys}
  kGetChatPolicy = 2,                 // -> uint32
  kSetChatPolicy = 3,                 // int32
  kSetWaitingRoomChatPolicy = 7,      // int32
  kCanShareOpenApp = 8,               // -> the call's bool
  kGetSecurityControlAuthority = 10,  // -> {disable_chat: bool, further keys}
};

constexpr Id ModelOf(Call) { return kChatPolicy; }

}  // namespace models::chat_policy
