#pragma once

#include "framework/models/sidebar_tabs.h"

namespace models {
// One set of numbers serves both.
namespace independent_sidebar_tabs = sidebar_tabs;
}  // namespace models
