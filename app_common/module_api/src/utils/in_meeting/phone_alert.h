#pragma once

#include <functional>
#include <string>

#include "framework/view_model.h"
#include "module_api/utils/foundation/variant.h"

// The alert that the server describes for dialling in to a meeting and for calling out from it. `data` has "title",
// "content", "positive_text", "negative_text", "positive_url" and "negative_url".
namespace velmo_common::utils::pstn {

void ShowPhoneAlert(framework::UIViewModel& view_model, const Variant& data, std::function<void(int button)> pressed);

// Passes the URL of `button` to `open_in_browser`, wrapped so that the service's own pages open logged in. Does nothing
// if the button has no URL that ToExternalUrl() accepts, or if the callback is empty.
void OpenPhoneAlertUrl(const Variant& data, int button, const std::function<void(std::string)>& open_in_browser);

}  // namespace velmo_common::utils::pstn
