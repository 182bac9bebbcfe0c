#pragma once

#include <iosfwd>

#include "road.h"
#include "testing/client.h"

// A user joins a meeting by its code and goes along with whatever he is asked. `out` gets the story, a line for
// everything that the library does.
void PlayJoin(platform_test::Client& client, const Road& road, std::ostream& out);
