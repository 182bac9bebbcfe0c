#pragma once

#include <functional>

#include "framework/view_model.h"
#include "module_api/utils/foundation/variant.h"

// Alerts that the server describes as {title: text, content: text, buttons: [{text: text, ...}, {text: text, ...}]}.
namespace velmo_common::utils {

// Returns the positive and the negative button, in that order. A missing button is null.
VariantArray GetButtons(const Variant& description);

// Like MakeAlert(), but the alert stays above other windows.
framework::UIViewModel::AlertBuilder MakeServerAlert(framework::UIViewModel* view_model, const Variant& description,
                                                     std::function<void(int button)> pressed);

}  // namespace velmo_common::utils
