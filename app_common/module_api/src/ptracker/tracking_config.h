#pragma once

#include <map>
#include <optional>
#include <string>
#include <utility>

#include "base/json.h"

// Reads "ptracker.json", which lists the view-model calls to report. A page hash is a view-model type and an element
// hash is an action id, both in decimal:
//
//   [{"page_hash": ["12"], "event_code": "e#home#show", "begin_version": "5.2",
//     "elements": [{"element_page_hash": ["12"], "element_hash": ["7"], "event_code": "e#home#join#click"}]}]
namespace ptracker {

struct TrackingConfig {
  std::string begin_version;  // The oldest client version that reports the event. Empty for all versions.
  std::string event_code;
  std::string page_hash;
  std::string element_hash;  // Empty for the visit of a page.
};

// The keys are pairs of page hash and element hash.
using ConfigMap = std::map<std::pair<std::string, std::string>, TrackingConfig>;

// Returns nothing if `root` is not an array. Skips malformed pages, elements and hashes. If a key occurs twice, the
// later entry wins.
std::optional<ConfigMap> ParseTrackingConfig(const base::json::JsonValue& root);

}  // namespace ptracker
