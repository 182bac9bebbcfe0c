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

struct Call {
  std::string operation;
  Variant arguments;
};  // {"Navigator::Push", {"page": text, ...}}
struct Event {
  std::string name;
  std::map<std::string, std::string> properties;
};
struct LogLine : base::log::LogInfo {
  std::string tag;
};
inline bool operator==(const Event& a, const Event& b) { return a.name == b.name && a.properties == b.properties; }

struct Alert {
  int64_t id = 0;
  bool shown = false, closed = false;
  Variant settings;                                       // by setter: {"SetTitle": text, ...}
  void Press(int button, Variant* data = nullptr) const;  // also late: closed, or its view model gone

  std::function<void(int button, Variant* data)> on_press;  // set by the framework
};

struct Monitor {
  windows::LUID adapter;
  uint32_t source, target, flags;
  std::u16string output, name, description;
};
struct Computer {
  std::string time_zone = "Etc/UTC", language = "en-US";  // "Europe/Paris"; "fr-FR", which sorts names
  std::string host_name = "localhost";
  std::vector<std::string> addresses = {"192.0.2.10"};              // of this host, IPv4; none: it has no network
  std::u16string executable = u"C:/Program Files/Velmo/velmo.exe";  // a path of any length
  std::optional<std::u16string> clipboard;                          // none: it holds something else
  std::vector<Monitor> monitors;
  std::vector<uint32_t> working_set;  // an entry a page
};

// What the client is, and what the library did there. A Client is a stage, and the platform's own sources look at the
// one that plays now.
struct Stage {
  // ---- What the client is ----
  std::map<std::string, Variant> settings, abilities;  // by key; missing: the caller's default
  std::map<int32_t, std::string> texts;  // by id; the library's functions need Resource::InitInstance() once as well
  std::map<int32_t, int32_t> colors;
  std::map<std::string, std::string> theme_colors;  // by token, "RRGGBB"
  Computer computer;
  std::string folder;  // holds all folders of the client; gone at the end

  // ---- What the library did, in order; to be read while no other thread is at work ----
  std::vector<Call> calls;  // every way out, those of models included
  std::deque<Alert> alerts;
  std::vector<Event> events;  // analytics
  std::vector<LogLine> log;
  std::vector<std::shared_ptr<velmosdk::plugin::VelmoSignalRequest>> requests;
};

// For the platform's own sources, on any thread.
const Stage& Now();                                           // an empty stage when nobody plays the client
bool Record(const std::function<void(Stage& stage)>& write);  // under a lock; false, and left out, when nobody plays
void SetStage(Stage* stage);                                  // null: the play is over

}  // namespace platform_test
