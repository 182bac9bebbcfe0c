#pragma once

#include <functional>
#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Prompts visitors of the international edition to register an account. Main thread only.
namespace velmo_common::utils::overseas {

// Shows an alert on `view_model`, as described by the server's `json`:
//
//   {"title": string, "content": string, "buttons": [{"text": string, "url": string}, {"text": string}]}
//
// The first button is the positive one. `pressed` is called for any button, with its UIViewModel::AlertButton value and
// the first button's URL. `source` names the page for analytics as {"pageFrom": string, "mod": string}, and may be
// null. Returns false and shows nothing if `json` is invalid or `view_model` is null.
VELMO_EXPORT bool ShowRegisterGuideAlert(const char* json, unsigned length, framework::UIViewModel* view_model,
                                         std::function<void(int button, const std::string& url)>&& pressed,
                                         const Variant* source);

// Reports the visitor's action on the alert to analytics.
VELMO_EXPORT void reportGuideAlert(const std::string& page_from, const std::string& mod, const std::string& button,
                                   const std::string& action);

}  // namespace velmo_common::utils::overseas
