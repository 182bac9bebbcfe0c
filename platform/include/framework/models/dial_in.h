#pragma once

#include "framework/models/ids.h"

namespace models::dial_in {

enum Call : int {
  kGetDialInConfig = 304736457,  // -> {show_type, pay_type, button_type: int32, user_type: string}; false = none
};

constexpr Id ModelOf(Call) { return kDialIn; }

}  // namespace models::dial_in
