#pragma once

#include "framework/models/main_window.h"

namespace models {
// This model has the same functions and events as main_window, under its own id.
namespace secondary_window = main_window;
}  // namespace models
