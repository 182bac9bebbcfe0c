/*
 * Translates command-line words into Options through a table of setters, one for each word. The
 * words in kHelp are written out separately, so a new word has to be added in both places.
 */
#include "options.h"

#include <functional>
#include <map>
#include <ostream>

const char kHelp[] =
    "A user joins a meeting, takes part and leaves. These arguments vary the join and can be combined:\n"
    "  logged-out      The user has to log in first.\n"
    "  recording       The user has to end a recording first.\n"
    "  full            The join fails because the meeting is full.\n"
    "  in-use          The join fails because another meeting occupies the room.\n"
    "  not-registered  The join fails because the user has not registered.\n"
    "  refused         The join fails with a message from the server.\n"
    "Only one failure applies: if you name several, the last one.\n"
    "For example: make run ARGS=\"logged-out recording full\"\n";

std::optional<Options> ParseOptions(const std::vector<std::string>& arguments, std::ostream& errors) {
  Options options;
  const std::map<std::string, std::function<void()>> setters = {
      {"logged-out", [&] { options.logged_in = false; }},
      {"recording", [&] { options.recording = true; }},
      {"full", [&] { options.join_result = JoinResult::kFull; }},
      {"in-use", [&] { options.join_result = JoinResult::kRoomInUse; }},
      {"not-registered", [&] { options.join_result = JoinResult::kNotRegistered; }},
      {"refused", [&] { options.join_result = JoinResult::kRefused; }},
  };
  // With no arguments the defaults are returned. The failures all write join_result, so "full
  // refused" ends as kRefused, while "logged-out recording full" changes three different fields.
  for (const std::string& argument : arguments) {
    const auto setter = setters.find(argument);
    // The first unknown word ends the parsing, and the settings made by the words before it are
    // dropped with the local options.
    if (setter == setters.end()) {
      errors << "Unknown argument: " << argument << "\n";
      return std::nullopt;
    }
    setter->second();
  }
  return options;
}
