#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Guides the user to the paid plan that allows joining from several devices. Main thread only.
namespace velmo_common::utils::multi_device_join {

// Where the user sees the offer. Callers define the values, which are only used for analytics.
enum SceneForReport : int32_t {};

// Asks whether to go on to the offer. `texts` is {content, continue_pay, later_pay}. `pressed` receives kNegative for
// "continue", kPositive for "later" and kClose if the user closes the alert. It is not called after the view model is
// destroyed.
VELMO_EXPORT void ShowMultiDeviceJoinAlertBeforePay(framework::UIViewModel* view_model, SceneForReport scene,
                                                    const Variant* texts, std::function<void(int button)> pressed);

// Opens the offer in a window of the client, or in the browser if `url` contains "wv_navigate_style=1". The browser
// gets the user's login only for the service's own hosts.
VELMO_EXPORT void OpenPayGuideUrl(const std::shared_ptr<const framework::Context>& context, std::string url);

}  // namespace velmo_common::utils::multi_device_join
