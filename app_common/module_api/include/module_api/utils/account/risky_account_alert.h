#pragma once

#include <functional>
#include <memory>
#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Shows the alerts with which the server warns about an account's security. Main thread only.
namespace velmo_common::utils::account {

// Shows the alert that the server's `json` describes:
//
//   {title, content, buttons: [{text, url, url_need_param}, {text}]}
//
// `pressed` is called for any button, with its UIViewModel::AlertButton value and the positive button's URL, which may
// be empty. Returns false and shows nothing if `json` is null, empty or invalid.
VELMO_EXPORT bool ShowRiskyAccountAlert(const char* json, unsigned int length, framework::UIViewModel* view_model,
                                        std::function<void(int button, const std::string& url)> pressed);

// Shows an alert that asks the user to verify the account. The positive button passes `alert` to OnAccountRiskVerify(),
// so `alert` needs that function's fields as well as its own:
//
//   {title, content, button_list: [{text, is_positive}], is_in_buffer, from, verify_model, ...}
//
// `pressed` may be null. Does nothing if `alert` is null.
VELMO_EXPORT void ShowRealNameAlert(framework::UIViewModel* view_model, const Variant* alert,
                                    std::shared_ptr<const framework::Context> context,
                                    std::function<void(int button)> pressed);

}  // namespace velmo_common::utils::account
