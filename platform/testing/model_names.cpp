#include "testing/model_names.h"

#include <algorithm>
#include <cctype>
#include <iterator>
#include <string_view>

namespace platform_test {
namespace {

struct Name {
  int model;
  char kind;  // 'c' for a function, 'e' for an event.
  int number;
  const char *model_name, *name;
  std::string_view result;  // "bool", "the call's bool", or empty for an event or any other result.
};
constexpr Name kNames[] = {
#include "model_names.inc"
};

// Converts "in_meeting" to "in meeting", and "GetSelf" to "get self".
std::string Words(const std::string& name) {
  std::string words;
  for (char letter : name) {
    if (std::isupper(static_cast<unsigned char>(letter)) && !words.empty()) words += ' ';
    words += letter == '_' ? ' ' : static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
  }
  return words;
}

// Returns null if it is unknown.
const Name* Find(int model, char kind, int number) {
  const auto* found = std::find_if(std::begin(kNames), std::end(kNames), [&](const Name& name) {
    return name.model == model && name.kind == kind && name.number == number;
  });
  return found == std::end(kNames) ? nullptr : found;
}

std::string FindName(int model, char kind, int number) {
  const Name* found = Find(model, kind, number);
  if (!found) return "model " + std::to_string(model) + ": " + std::to_string(number);
  return Words(found->model_name) + ": " + Words(found->name);
}

bool HasResult(int model, int function, std::string_view result) {
  const Name* found = Find(model, 'c', function);
  return found && found->result == result;
}

}  // namespace

std::string FunctionName(int model, int function) { return FindName(model, 'c', function); }
std::string EventName(int model, int event) { return FindName(model, 'e', event); }
bool HasBoolResult(int model, int function) { return HasResult(model, function, "bool"); }
bool HasCallsBool(int model, int function) { return HasResult(model, function, "the call's bool"); }

}  // namespace platform_test
