#pragma once

#include <string>

#include "base/variant.h"

// Collects the likely causes of a test's failure, which the main() of the test programs prints. May be called on any
// thread.
namespace platform_test {

// Records a call that failed because nobody had set a result.
void NoteUnansweredCall(int model, int function);

// Records a call whose result does not have the type of the caller's default. All numbers count as one type, and null
// as any type. A bool is a wrong default for a function whose result is the return value of Call().
void NoteAnswerType(int model, int function, base::variant::VariantType expected, base::variant::VariantType actual);

// Returns the hints that were collected since the last call as lines of text. Returns "" if there are none.
std::string TakeFailureHints();

}  // namespace platform_test
