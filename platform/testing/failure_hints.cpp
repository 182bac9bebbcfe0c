/*
 * Keeps three process-wide tables of model calls that may explain a failure, and turns them into
 * text. The two Note functions add entries under one lock, and TakeFailureHints() empties the
 * tables while it formats them, so an entry is reported once. Entries are keyed by model and
 * function, so a call that is repeated a hundred times still gives one line.
 */
#include "testing/failure_hints.h"

#include <map>
#include <mutex>
#include <utility>

#include "testing/model_names.h"
#include "testing/process_wide.h"
#include "testing/stage.h"

namespace platform_test {
namespace {

using base::variant::VariantType;

// Details by model and function.
using Calls = std::map<std::pair<int, int>, std::string>;

// Outlives the Client, because the hints are printed after the test has ended.
struct Hints {
  std::mutex lock;
  Calls without_client, unanswered, mistyped;
};

const char* NameOf(VariantType type) {
  switch (type) {
    case VariantType::kNull:
      return "null";
    case VariantType::kBoolean:
      return "boolean";
    case VariantType::kInteger:
    case VariantType::kDouble:
      return "number";
    case VariantType::kString:
      return "string";
    case VariantType::kPointer:
      return "pointer";
    case VariantType::kArray:
      return "array";
    case VariantType::kMap:
      return "map";
    // Both kinds of smart pointer share a name, so NoteAnswerType() treats them as the same type.
    case VariantType::kWeakAny:
    case VariantType::kSharedAny:
      return "smart pointer";
  }
  return "unknown type";
}

std::string List(const std::string& title, const Calls& calls) {
  if (calls.empty()) return "";
  std::string text = title + ":\n";
  for (const auto& [call, details] : calls) text += "  " + FunctionName(call.first, call.second) + details + "\n";
  return text;
}

}  // namespace

void NoteUnansweredCall(int model, int function) {
  // The empty function changes nothing. Only the return value of Record() matters here: it selects
  // the table below.
  const bool has_client = Record([](Stage&) {});
  auto& hints = *Own<Hints>();
  std::lock_guard guard(hints.lock);
  (has_client ? hints.unanswered : hints.without_client)[{model, function}];
}

void NoteAnswerType(int model, int function, VariantType expected, VariantType actual) {
  // Types are compared by name, so kInteger against kDouble is "number" against "number" and is
  // not recorded. For a function whose result is the return value of Call(), the actual name is
  // replaced, so that even a boolean answer differs from the expected "boolean" and is recorded.
  const bool is_calls_bool = expected == VariantType::kBoolean && HasCallsBool(model, function);
  const std::string expected_name = NameOf(expected);
  const std::string actual_name = is_calls_bool ? "the call's return value" : NameOf(actual);
  if (expected == VariantType::kNull || actual == VariantType::kNull || expected_name == actual_name) return;
  auto& hints = *Own<Hints>();
  std::lock_guard guard(hints.lock);
  // Assignment keeps only the latest mismatch of a function, for example ": string instead of
  // number".
  hints.mistyped[{model, function}] = ": " + actual_name + " instead of " + expected_name;
}

std::string TakeFailureHints() {
  auto& hints = *Own<Hints>();
  std::lock_guard guard(hints.lock);
  const Calls without_client = std::exchange(hints.without_client, {});
  const Calls unanswered = std::exchange(hints.unanswered, {});
  const Calls mistyped = std::exchange(hints.mistyped, {});
  return List("Model calls that had no answer, because the test had no platform_test::Client then", without_client) +
         List("Model calls that had no answer (usually harmless)", unanswered) +
         List("Model calls whose answer had another type than the caller expects", mistyped);
}

}  // namespace platform_test
