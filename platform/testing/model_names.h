#pragma once

#include <string>

// What the headers in framework/models say about functions and events.
namespace platform_test {

// These return a readable name for test output, such as "members: get self". Unknown ones are printed as numbers.
std::string FunctionName(int model, int function);
std::string EventName(int model, int event);

// Returns whether the function's result is a bool, written as "-> bool".
bool HasBoolResult(int model, int function);

// Returns whether the return value of Call() is the function's result, written as "-> the call's bool".
bool HasCallsBool(int model, int function);

}  // namespace platform_test
