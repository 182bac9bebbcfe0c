#pragma once

#include <cstdint>
#include <functional>

#include "framework/view_model.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/variant.h"

// What the ways of telling the user about a failed login have in common.
namespace velmo {

// Results of a login that velmosdk::SDKError doesn't name: further forms of a closed account.
enum LoginResult : int {
  kResultAccountBlocked = -51008,
  kResultAccountClosed = -521001,  // the server says why
  kResultAccountRefused = 6016,    // the login module says why
};

constexpr int kAccountTitle = 0xD8D70E91_id;
constexpr int kGotIt = 0xD4367A98_id;

constexpr uint32_t kLoginAlertPriority = 75007;

// Without a text for any button an alert gets one that only says "got it": else nobody could answer it.
velmo_common::utils::AlertTexts WithButton(const framework::UIViewModel& view_model,
                                           velmo_common::utils::AlertTexts texts);

// Lies above the client's other alerts, and has a button; see above. `pressed` does nothing once the view model has
// gone; its data may be null.
framework::UIViewModel::AlertBuilder MakeLoginAlert(framework::UIViewModel* view_model,
                                                    const velmo_common::utils::AlertTexts& texts,
                                                    std::function<void(int button, const Variant* data)> pressed);

}  // namespace velmo
