#pragma once

#include "framework/models/ids.h"

namespace models::self_info {

enum Call : int {
  kGetUniqueId = 55904438,      // -> string
  kIsCoHost = 64066001,         // -> bool
  kGetRoleType = 126927873,     // -> int32
  kGetTinyId = 187128502,       // -> uint64
  kGetAppId = 330894109,        // -> string
  kGetUserId = 492493921,       // -> string
  kIsHostOrCoHost = 681367303,  // -> bool
  kGetInstanceId = 795754284,   // -> int32
  kIsHost = 994019533,          // -> bool
  kGetAppUid = 1052698190,      // -> string
};

constexpr Id ModelOf(Call) { return kSelfInfo; }

}  // namespace models::self_info
