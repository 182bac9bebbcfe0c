#pragma once

#include <functional>
#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// The hints and confirmations that accompany a join. `button` is a UIViewModel::AlertButton. Callbacks are not called
// after the view model is destroyed. Main thread only.
namespace velmo_common::utils::join {

// Shows the server's hint for a user who joins as a guest. `json` may have "title", "left_button_text" and
// "right_button_text". Missing texts are taken from "local_title", "local_negative" and "local_positive" in
// `local_texts`, which may be null. `callback` receives true and the button. If `json` is null or empty, or
// `view_model` is null, nothing is shown and `callback` immediately receives (false, 0).
VELMO_EXPORT void ShowCommonGuestJoinHintAlert(const char* json, unsigned int length, Variant* local_texts,
                                               framework::UIViewModel* view_model,
                                               std::function<void(bool shown, int button)>&& callback);

// Consents to the transfer of the user's data abroad. Despite its name, this shows no alert: the consent is sent
// WITHOUT ASKING THE USER. `params` has "meeting_item" and "security_verify_type".
//
// When the server answers, `callback` receives (true, kPositive, "", success). It immediately receives (false, 0, "",
// false) if an argument is null. It is never called if the model is missing or the request fails.
VELMO_EXPORT void ShowPrivacyDataOverseaAlert(
    const Variant* params, framework::UIViewModel* view_model,
    std::function<void(bool answered, int button, std::string url, bool success)>&& callback);

// Shows a toast with the name of the account that is now active. If `announce` is set, the tips model is first notified
// of the switch. Does nothing if nobody is logged in.
VELMO_EXPORT void ShowSwitchAccountSuccessToast(bool announce);

}  // namespace velmo_common::utils::join
