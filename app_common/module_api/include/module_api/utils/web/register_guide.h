#pragma once

#include <functional>
#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Leads visitors of the international edition towards an account. Main looper.
namespace velmo_common::utils::overseas {

// Shows an alert of the view model with the server's texts:
//   {title: text, content: text, buttons: [{text: text, url: text}, {text: text}]}
// The first button is the positive one. `pressed` hears of every button (UIViewModel::AlertButton), and always gets the
// address of the first. `source` tells the reports where the visitor is: {pageFrom: text, mod: text}; null:
// unknown. False when the text is no JSON; then there is no alert.
VELMO_EXPORT bool ShowRegisterGuideAlert(const char* json, unsigned length, framework::UIViewModel* view_model,
                                         std::function<void(int button, const std::string& url)>&& pressed,
                                         const Variant* source);

// Reports what a visitor did with a guide.
VELMO_EXPORT void reportGuideAlert(const std::string& page_from, const std::string& mod, const std::string& button,
                                   const std::string& action);

}  // namespace velmo_common::utils::overseas
