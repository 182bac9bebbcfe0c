#pragma once

#include <functional>
#include <string>

#include "framework/view_model.h"
#include "module_api/utils/foundation/localized_text.h"

// Texts and alerts that the alert managers share.
namespace velmo::alerts {

constexpr int kOk = 0xFBB7BF59_id;
constexpr int kCancel = 0x833B933A_id;
constexpr int kRequestFailed = 0xDF5B367F_id;

// Like MakeAlert(), for the alert whose positive button offers to register for a meeting.
framework::UIViewModel::AlertBuilder MakeEnrollAlert(framework::UIViewModel* view_model, const std::string& message,
                                                     std::function<void(int button)> pressed);

}  // namespace velmo::alerts
