#pragma once

#include "framework/models/ids.h"

namespace models::join_conditions {

enum Call : int {
  kGetLimitSettingStyle = 0,  // -> {is_new_style: bool}
  kSendOverseaConsent = 4,    // AsyncCall; {meeting_id, security_verification_type: uint64, meeting_code: string,
                              // agree: true} -> future of {ret_code: int32 (0 = success)}
};

constexpr Id ModelOf(Call) { return kJoinConditions; }

}  // namespace models::join_conditions
