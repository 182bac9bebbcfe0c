#pragma once

#include <iosfwd>
#include <optional>
#include <string>
#include <vector>

#include "protocol.h"

// The variation of the join that the command line selects.
struct Options {
  bool logged_in = true;
  bool recording = false;  // A quick recording is still running.
  JoinResult join_result = JoinResult::kJoined;
};

extern const char kHelp[];

// If an argument is not listed in kHelp, writes its name to `errors` and returns nothing.
std::optional<Options> ParseOptions(const std::vector<std::string>& arguments, std::ostream& errors);
