#pragma once

#include <cstdint>
#include <string>

#include "base/variant.h"

// The server configuration of the fake client. Main thread only.
namespace platform_test {

struct Switch {
  base::variant::Variant value;
  int64_t end_time = 0;  // In seconds on the server's clock, or 0 for none.
};

// Stores a switch and notifies the delegates of that switch or of its whole group. `group` is empty for a UI entrance.
void SetSwitch(const std::string& group, const std::string& id, base::variant::Variant value, int64_t end_time = 0);

// Returns null if the switch is not configured.
const Switch* FindSwitch(const std::string& group, const std::string& id);

// Stores a value and notifies the delegates of its key. A `type` of 2 or 4 means JSON.
void SetConfiguration(const std::string& key, const std::string& text, int type);

}  // namespace platform_test
