#pragma once

#include <functional>
#include <string>

#include "framework/view_model.h"

// The registration alert, which the join-limit and collect managers share.
namespace velmo::alerts {

// Like MakeAlert(), for the alert whose positive button offers to register for a meeting.
framework::UIViewModel::AlertBuilder MakeEnrollAlert(framework::UIViewModel* view_model, const std::string& message,
                                                     std::function<void(int button)> pressed);

}  // namespace velmo::alerts
