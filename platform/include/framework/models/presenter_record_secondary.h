#pragma once

#include "framework/models/presenter_record_main.h"

namespace models {
// This model has the same functions and events as presenter_record_main, under its own id.
namespace presenter_record_secondary = presenter_record_main;
}  // namespace models
