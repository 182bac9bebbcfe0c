#pragma once

#include "framework/models/ids.h"

// The models kPresenterRecordSecondary, kPresenterRecordSideList0 and kPresenterRecordSideList1 have the same
// functions.
namespace models::presenter_record_main {

enum Call : int {
  kGetHorizontalListWidth = 7,        // -> uint32
  kIsVerticalListWiderThanHalf = 21,  // -> any, forwarded; false = unknown
  kGetBigViewCache = 25,              // -> any, forwarded; false = none
};

constexpr Id ModelOf(Call) { return kPresenterRecordMain; }

}  // namespace models::presenter_record_main
