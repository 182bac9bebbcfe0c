#pragma once

#include "framework/models/sidebar_tabs.h"

namespace models {
// This model has the same functions and events as sidebar_tabs, under its own id.
namespace independent_sidebar_tabs = sidebar_tabs;
}  // namespace models
