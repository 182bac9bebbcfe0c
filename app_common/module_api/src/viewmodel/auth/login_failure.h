#pragma once

#include <cstdint>
#include <functional>

#include "framework/view_model.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/variant.h"

// Constants and helpers shared by the login failure dialogs.
namespace velmo {

// Login results for unusable accounts that velmosdk::SDKError does not name.
enum LoginResult : int {
  kResultAccountBlocked = -51008,
  kResultAccountClosed = -521001,  // The reason is in "server_msg".
  kResultAccountRefused = 6016,    // The reason is in "auth_message".
};

constexpr int kAccountTitle = 0xD8D70E91_id;
constexpr int kGotIt = 0xD4367A98_id;

constexpr uint32_t kLoginAlertPriority = 75007;

// Adds a "Got it" button if `texts` has no button, so that the alert can be dismissed.
velmo_common::utils::AlertTexts WithButton(const framework::UIViewModel& view_model,
                                           velmo_common::utils::AlertTexts texts);

// Creates a topmost alert that has at least one button. `pressed` is not called after the view model is destroyed, and
// its `data` may be null.
framework::UIViewModel::AlertBuilder MakeLoginAlert(framework::UIViewModel* view_model,
                                                    const velmo_common::utils::AlertTexts& texts,
                                                    std::function<void(int button, const Variant* data)> pressed);

}  // namespace velmo
