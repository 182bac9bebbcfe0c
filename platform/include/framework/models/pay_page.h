#pragma once

#include "framework/models/ids.h"

namespace models::pay_page {

enum Call : int {
  kGetPayPage = 22,  // none, or {pay_type: int32} -> {url: string}; false = none
};

constexpr Id ModelOf(Call) { return kPayPage; }

}  // namespace models::pay_page
