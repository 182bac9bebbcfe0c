#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/log.h"
#include "base/variant.h"
#include "windows/display.h"

namespace velmosdk::plugin {
class VelmoSignalRequest;
}

namespace platform_test {
using base::variant::Variant;

// A recorded call, such as {"Navigator::Push", {"page": "home", ...}}.
struct Call {
  std::string operation;
  Variant arguments;
};

// A reported analytics event.
struct Event {
  std::string name;
  std::map<std::string, std::string> properties;
};

inline bool operator==(const Event& a, const Event& b) { return a.name == b.name && a.properties == b.properties; }

struct LogLine : base::log::LogInfo {
  std::string tag;
};

// An alert that the library has created.
struct Alert {
  int64_t id = 0;
  bool shown = false, closed = false;
  Variant settings;  // Keyed by setter name: {"SetTitle": "Leave?", ...}.

  // Presses a button. May also be called after the alert was closed or its view model destroyed, to simulate a late
  // press.
  void Press(int button, Variant* data = nullptr) const;

  std::function<void(int button, Variant* data)> on_press;  // Set by the framework.
};

struct Monitor {
  windows::LUID adapter;
  uint32_t source, target, flags;
  std::u16string output, name, description;
};

// The simulated computer.
struct Computer {
  // An IANA time zone, such as "Europe/Paris", and the language in which names are sorted, such as "fr-FR".
  std::string time_zone = "Etc/UTC", language = "en-US";

  std::string host_name = "localhost";
  std::vector<std::string> addresses = {"192.0.2.10"};              // IPv4. Empty if there is no network.
  std::u16string executable = u"C:/Program Files/Velmo/velmo.exe";  // May have any length.
  std::optional<std::u16string> clipboard;                          // Unset if the clipboard holds no text.
  std::vector<Monitor> monitors;
  std::vector<uint32_t> working_set;  // One entry per memory page.
};

// The state of the fake client and the record of what the library did. Client derives from it, and the platform's
// sources access the current one through CurrentStage() and Record().
struct Stage {
  // ---- The client's state ----

  // User settings and meeting abilities by key. A missing one gives the caller's default.
  std::map<std::string, Variant> settings, abilities;

  // Localized strings by id. The library's resource functions also need Resource::InitInstance() in each test.
  std::map<int32_t, std::string> texts;

  std::map<int32_t, int32_t> colors;
  std::map<std::string, std::string> theme_colors;  // "RRGGBB" by theme token.
  Computer computer;

  // Contains all of the client's folders. Removed when the Client is destroyed. A test that uses preferences first
  // calls InitializePreferences(client.folder).
  std::string folder;

  // ---- What the library did, in order. Read these only while no other thread is running. ----

  std::vector<Call> calls;  // Calls to platform operations and models.
  std::deque<Alert> alerts;
  std::vector<Event> events;  // Analytics events.
  std::vector<LogLine> log;

  // The requests that were sent to the server. To answer the last one, call requests.back()->OnResponse(200, body).
  std::vector<std::shared_ptr<velmosdk::plugin::VelmoSignalRequest>> requests;
};

// ---- For the platform's own sources, on any thread ----

// Returns the current stage, or a default one if no Client exists.
const Stage& CurrentStage();

// Runs `write` on the current stage under a lock. Returns false without running it if no Client exists.
bool Record(const std::function<void(Stage& stage)>& write);

// Sets the current stage. Pass null to clear it.
void SetStage(Stage* stage);

}  // namespace platform_test
