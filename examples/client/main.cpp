#include <iostream>
#include <string>

#include "play.h"
#include "road.h"

int main(int argc, char** argv) {
  Road road;
  if (!ReadRoad({argv + 1, argv + argc}, road)) {
    std::cout << kRoadHelp;
    return std::string(argv[1]) == "help" ? 0 : 1;
  }
  std::cout
      << "What the user does, and below it what the library makes of it: what it asks the client's other modules\n"
         "(without a \"->\" none of them answers), what the views show, which pages, alerts and events come of it.\n"
         "Other roads: make run ARGS=help\n";
  platform_test::Client client(platform_test::Client::kRealTime);
  PlayJoin(client, road, std::cout);
}
