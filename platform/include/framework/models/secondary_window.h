#pragma once

#include "framework/models/main_window.h"

namespace models {
// One set of numbers serves both.
namespace secondary_window = main_window;
}  // namespace models
