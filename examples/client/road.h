#pragma once

#include <string>
#include <vector>

// The road that a join takes, as chosen on the command line.
struct Road {
  bool logged_in = true;
  bool recording = false;  // a quick recording is still running
  enum End { kJoined, kFull, kInUse, kNotRegistered, kRefused } end = kJoined;
};

// False when a word is none of the choices; `help` tells them.
bool ReadRoad(const std::vector<std::string>& words, Road& road);
extern const char kRoadHelp[];
