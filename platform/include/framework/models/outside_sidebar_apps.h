#pragma once

#include "framework/models/sidebar_apps.h"

namespace models {
// This model has the same functions and events as sidebar_apps, under its own id.
namespace outside_sidebar_apps = sidebar_apps;
}  // namespace models
