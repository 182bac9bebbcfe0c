#pragma once

#include <cstdint>
#include <string>

#include "base/variant.h"

// What the server has configured for the client that plays. Main looper.
namespace platform_test {

struct Switch {
  base::variant::Variant value;
  int64_t end_time = 0;  // seconds on the server's clock; 0: none
};

// Keeps the switch, then tells those who listen for it or for its whole group. `group` is empty for a UI entrance.
void SetSwitch(const std::string& group, const std::string& id, base::variant::Variant value, int64_t end_time = 0);
const Switch* FindSwitch(const std::string& group, const std::string& id);  // null: not configured

// Keeps the text, then tells those who listen for its key. `type` 2 and 4: JSON text.
void SetConfiguration(const std::string& key, const std::string& text, int type);

}  // namespace platform_test
