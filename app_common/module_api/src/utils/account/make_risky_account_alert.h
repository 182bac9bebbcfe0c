#pragma once

#include <functional>
#include <optional>
#include <string>

#include "framework/view_model.h"

namespace velmo_common::utils::account {

// Like ShowRiskyAccountAlert(), but leaves it to the caller to show the alert. Returns nullopt if `json` is null, empty
// or invalid.
std::optional<framework::UIViewModel::AlertBuilder> MakeRiskyAccountAlert(
    const char* json, unsigned int length, framework::UIViewModel* view_model,
    std::function<void(int button, const std::string& url)> pressed);

}  // namespace velmo_common::utils::account
