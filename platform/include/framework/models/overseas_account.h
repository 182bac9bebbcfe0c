#pragma once

#include "framework/models/ids.h"

namespace models::overseas_account {

enum Call : int {
  kQueryReportPolicyUpdate = 1,     // {type: string}
  kGetWebSsoAgreementUrl = 2,       // the caller's value -> string
  kGetPcRegisterAgreementUrl = 3,   // the caller's value -> string
  kGetGuestAgreementUrl = 4,        // the caller's value -> string
  kGetGoogleLoginUrl = 5,           // the caller's value -> string
  kGetWebRegisterAgreementUrl = 6,  // the caller's value -> string
  kGetLoginAgreementUrl = 7,        // the caller's value -> string
  kGetAppleLoginUrl = 9,            // the caller's value -> string
};

constexpr Id ModelOf(Call) { return kOverseasAccount; }

}  // namespace models::overseas_account
