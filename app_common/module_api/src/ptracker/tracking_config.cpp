/*
 * Turns the JSON list of pages into a lookup table keyed by page and element hash.
 * ParseTrackingConfig walks the pages, and AddPage adds a page's own entries before those of its
 * elements. Both kinds end in CreateConfigMap, which makes one entry for each hash.
 */
#include "ptracker/tracking_config.h"

#include <cstddef>
#include <vector>

#include "ptracker/ptracker_log.h"

namespace ptracker {
namespace {

using base::json::JsonValue;

constexpr char kPageHash[] = "page_hash";
constexpr char kElementHash[] = "element_hash";
constexpr char kElementPageHash[] = "element_page_hash";
constexpr char kElements[] = "elements";

void LogInvalid(const std::string& what) { PTRACKER_LOG(Warning) << "json data invalidate with " << what; }

// Returns the strings in the array `item[name]`, and logs each entry of another type.
std::vector<std::string> ReadHashes(const JsonValue& item, const std::string& name) {
  std::vector<std::string> hashes;
  const JsonValue list = item[name];
  // A missing list counts as empty and is not logged here.
  if (!list.IsArray()) return hashes;
  for (size_t i = 0; i < list.Size(); ++i) {
    if (list[i].IsString()) {
      hashes.push_back(list[i].AsString());
    } else {
      LogInvalid(name);
    }
  }
  return hashes;
}

// Adds one entry for each hash in `item[list_name]`. `prefix` is the page hash of an element, and empty for a page.
void CreateConfigMap(const std::string& list_name, const std::string& prefix, const JsonValue& item, ConfigMap& map) {
  const std::string begin_version = item["begin_version"].AsString();
  const std::string event_code = item["event_code"].AsString();
  // For a page this drops only its own entries, since AddPage still reads the elements.
  if (event_code.empty()) return;

  for (const std::string& hash : ReadHashes(item, list_name)) {
    // A page uses its hash as the first half of the key, an element as the second. The example in
    // the header gives ("12", "") and ("12", "7").
    const auto key = list_name == kPageHash ? ConfigMap::key_type(hash, "") : ConfigMap::key_type(prefix, hash);
    map[key] = {begin_version, event_code, key.first, key.second};
    PTRACKER_LOG(Trace) << "add config:begin_version=" << begin_version << " event_code=" << event_code
                        << " map_key=" << prefix << hash << " page_hash=" << prefix << " ele_hash=" << hash;
  }
}

void AddElement(const JsonValue& element, ConfigMap& map) {
  if (!element[kElementPageHash].IsArray()) return LogInvalid(kElementPageHash);
  // The pages come from the element's own list, not from the page around it. Two page hashes and
  // three element hashes give six entries.
  for (const std::string& page_hash : ReadHashes(element, kElementPageHash)) {
    if (page_hash.empty()) {
      LogInvalid("element_page_hash empty");
    } else {
      CreateConfigMap(kElementHash, page_hash, element, map);
    }
  }
}

void AddPage(const JsonValue& page, ConfigMap& map) {
  CreateConfigMap(kPageHash, "", page, map);
  const JsonValue elements = page[kElements];
  // The page's own entries, added above, stay even if this list is missing.
  if (!elements.IsArray()) return LogInvalid(kElements);
  for (size_t i = 0; i < elements.Size(); ++i) AddElement(elements[i], map);
}

}  // namespace

std::optional<ConfigMap> ParseTrackingConfig(const JsonValue& root) {
  if (!root.IsArray()) {
    LogInvalid("not array");
    return std::nullopt;
  }
  ConfigMap map;
  for (size_t i = 0; i < root.Size(); ++i) AddPage(root[i], map);
  return map;
}

}  // namespace ptracker
