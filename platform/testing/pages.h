#pragma once

#include <string>
#include <vector>

#include "framework/context.h"

namespace platform_test {

// Returns the open pages, the top one last.
std::vector<std::string> OpenPages(framework::PageStack stack);

}  // namespace platform_test
