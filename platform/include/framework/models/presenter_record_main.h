#pragma once

#include "framework/models/ids.h"

namespace models::presenter_record_main {

enum Call : int {
  kGetHorizontalListWidth = 7,        // -> uint32
  kIsVerticalListWiderThanHalf = 21,  // -> any, handed on; false = unknown
  kGetBigViewCache = 25,              // -> any, handed on; false = none
};

constexpr Id ModelOf(Call) { return kPresenterRecordMain; }

}  // namespace models::presenter_record_main
