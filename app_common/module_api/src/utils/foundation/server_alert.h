#pragma once

#include <functional>

#include "framework/view_model.h"
#include "module_api/utils/foundation/variant.h"

// An alert as the server describes it: {title: text, content: text, buttons: [{text: text, ...}, {text: text, ...}]}.
namespace velmo_common::utils {

// Its two buttons, the positive one first; null for one that isn't there.
VariantArray GetButtons(const Variant& description);

// As MakeAlert, above other windows.
framework::UIViewModel::AlertBuilder MakeServerAlert(framework::UIViewModel* view_model, const Variant& description,
                                                     std::function<void(int button)> pressed);

}  // namespace velmo_common::utils
