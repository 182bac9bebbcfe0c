#pragma once

#include "framework/models/presenter_record_main.h"

namespace models {
// One set of numbers serves both.
namespace presenter_record_side_list_1 = presenter_record_main;
}  // namespace models
