/*
 * Defines the call that reads an unsigned user count from kVideoUsers.
 */
#pragma once

#include "framework/models/ids.h"

namespace models::video_users {

enum Call : int {
  kGetVideoUserCount = 2,  // -> uint32
};

constexpr Id ModelOf(Call) { return kVideoUsers; }

}  // namespace models::video_users
