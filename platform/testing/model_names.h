#pragma once

#include <string>

// Readable names of model functions and events for test output, such as "members: get self". Unknown ones are printed
// as numbers.
namespace platform_test {

std::string FunctionName(int model, int function);
std::string EventName(int model, int event);

}  // namespace platform_test
