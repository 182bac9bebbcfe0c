// A small client in which a scripted user joins a meeting, takes part and leaves.
//
//   view_models/  What a module's author writes with the library. Start here.
//   script.*      What the user and the other participants do.
//   fakes/        Stand-ins for the client's other modules and the server.
//   screen.*      A stand-in for the UI, which creates the views of each page.
//   views.*       Render the view models' properties as text.
//   transcript.*  Prints what happens.

#include <algorithm>
#include <iostream>
#include <string>
#include <vector>

#include "options.h"
#include "script.h"

int main(int argc, char** argv) {
  const std::vector<std::string> arguments(argv + 1, argv + argc);
  if (std::find(arguments.begin(), arguments.end(), "help") != arguments.end()) {
    std::cout << kHelp;
    return 0;
  }
  const auto options = ParseOptions(arguments, std::cerr);
  if (!options) {
    std::cerr << kHelp;
    return 1;
  }
  std::cout << "A scripted meeting. Each step (>) is followed by what the views show and what the client does.\n"
               "To list the variations: make run ARGS=help\n";

  platform_test::Client client(platform_test::Client::kRealTime);
  Script script(client, *options, std::cout);
  const bool joined = script.Join();
  if (joined) {
    script.Attend();
    script.Leave();
  }
  return joined == (options->join_result == JoinResult::kJoined) ? 0 : 1;
}
