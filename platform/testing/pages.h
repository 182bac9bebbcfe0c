#pragma once

#include <string>
#include <vector>

#include "framework/context.h"

namespace platform_test {

std::vector<std::string> OpenPages(framework::PageStack stack);  // the top one last

}  // namespace platform_test
