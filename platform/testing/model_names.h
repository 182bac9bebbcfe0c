#pragma once

#include <string>

// The numbers of the client's models as a reader knows them: "members: get self". Numbers without a name stay numbers.
namespace platform_test {

std::string FunctionName(int model, int function);
std::string EventName(int model, int event);

}  // namespace platform_test
