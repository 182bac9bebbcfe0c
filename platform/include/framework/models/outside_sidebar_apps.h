#pragma once

#include "framework/models/sidebar_apps.h"

namespace models {
// One set of numbers serves both.
namespace outside_sidebar_apps = sidebar_apps;
}  // namespace models
