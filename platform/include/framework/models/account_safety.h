#pragma once

#include "framework/models/ids.h"

namespace models::account_safety {

enum Call : int {
  kVerifyChosen = 1,  // the alert's data (map)
  kLaterChosen = 2,   // the alert's data (map)
  kAlertClosed = 3,   // the alert's data (map)
};

constexpr Id ModelOf(Call) { return kAccountSafety; }

}  // namespace models::account_safety
