#pragma once

#include <cstdint>
#include <functional>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Joining a meeting with several devices, which has to be paid for. Main looper.
namespace velmo_common::utils::multi_device_join {

enum SceneForReport : int32_t {};  // where the user meets the offer; reported by its number

// Asks the user whether to go on to the payment. `texts`: {content, continue_pay, later_pay}. `pressed` gets kNegative
// for going on and kPositive for later, and isn't called once the view model has gone.
VELMO_EXPORT void ShowMultiDeviceJoinAlertBeforePay(framework::UIViewModel* view_model, SceneForReport scene,
                                                    const Variant* texts, std::function<void(int button)> pressed);

}  // namespace velmo_common::utils::multi_device_join
