#pragma once

#include <functional>
#include <memory>
#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// The service warns of the account. Main looper.
namespace velmo_common::utils::account {

// Shows the alert that a JSON text of the server describes: {title, content, buttons: [{text, url, url_need_param},
// {text}]}. `pressed` gets the button (UIViewModel::AlertButton) and the address of the positive one, empty when it has
// none. False when there is no text or it isn't JSON.
VELMO_EXPORT bool ShowRiskyAccountAlert(const char* json, unsigned int length, framework::UIViewModel* view_model,
                                        std::function<void(int button, const std::string& url)> pressed);

// Asks the user to verify the account, which opens the page of risk_verification.h. `alert` is its request too: {title,
// content, button_list: [{text, is_positive}], is_in_buffer, from, verify_model ...}. `pressed` may be empty.
VELMO_EXPORT void ShowRealNameAlert(framework::UIViewModel* view_model, const Variant* alert,
                                    std::shared_ptr<const framework::Context> context,
                                    std::function<void(int button)> pressed);

}  // namespace velmo_common::utils::account
