/*
 * Reads the words that describe a join into a Road, by running the setter that the table holds for
 * each word. kRoadHelp repeats the words by hand and must be kept in step with the table.
 */
#include "road.h"

#include <functional>
#include <map>

const char kRoadHelp[] =
    "A user joins a meeting. Choose the road that the join takes, with one or more of these words:\n"
    "  logged-out      the user has not logged in yet\n"
    "  recording       a recording of his is still running\n"
    "  full            the meeting is full\n"
    "  in-use          its room is occupied by another meeting\n"
    "  not-registered  the user has not registered for it\n"
    "  refused         the server refuses the join and says why\n"
    "For example: make run ARGS=\"logged-out recording full\"\n";

bool ReadRoad(const std::vector<std::string>& words, Road& road) {
  const std::map<std::string, std::function<void()>> choices = {
      {"logged-out", [&] { road.logged_in = false; }},
      {"recording", [&] { road.recording = true; }},
      {"full", [&] { road.end = Road::kFull; }},
      {"in-use", [&] { road.end = Road::kInUse; }},
      {"not-registered", [&] { road.end = Road::kNotRegistered; }},
      {"refused", [&] { road.end = Road::kRefused; }},
  };
  for (const std::string& word : words) {
    auto choice = choices.find(word);
    // The road is changed in place, so the words before an unknown one have already taken effect
    // when this returns false. Of several failures the last one stays: "full refused" leaves
    // kRefused.
    if (choice == choices.end()) return false;
    choice->second();
  }
  return true;
}
