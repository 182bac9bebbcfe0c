#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <vector>

#include "testing/process_wide.h"

namespace platform_test {

// The delegates or listeners of one kind that the library has added to the platform. Main looper. Delegates are not
// owned; each may be removed and destroyed inside a call, and nothing reaches it afterwards. One added during a round
// waits for the next.
template <class Delegate>
class Delegates {
 public:
  // All of this kind in the process.
  static Delegates& Get() { return Table<Delegates>(); }

  void Add(Delegate* delegate, const std::string& key = "") {  // twice for one key: listed once
    if (delegate && !Has(delegate, key)) entries_.push_back({delegate, key});
  }
  void Remove(Delegate* delegate, const std::string& key = "") {
    entries_.erase(std::remove(entries_.begin(), entries_.end(), Entry{delegate, key}), entries_.end());
  }
  void RemoveAll(Delegate* delegate) {  // whatever its keys
    entries_.erase(
        std::remove_if(entries_.begin(), entries_.end(), [&](auto& entry) { return entry.delegate == delegate; }),
        entries_.end());
  }
  bool Has(Delegate* delegate, const std::string& key = "") const {
    return std::find(entries_.begin(), entries_.end(), Entry{delegate, key}) != entries_.end();
  }

  // Calls those of `key`, or all when it is empty, each once. Answers how many there are.
  int Tell(const std::function<void(Delegate&)>& call, const std::string& key = "") {
    return TellThose([&](const std::string& own) { return key.empty() || own == key; }, call);
  }
  // Calls those added for a key that `listens` accepts.
  int TellThose(const std::function<bool(const std::string& key)>& listens,
                const std::function<void(Delegate&)>& call) {
    std::vector<Entry> round;
    for (const auto& entry : entries_) {
      bool known =
          std::any_of(round.begin(), round.end(), [&](auto& other) { return other.delegate == entry.delegate; });
      if (!known && listens(entry.key)) round.push_back(entry);
    }
    for (const auto& entry : round) {
      if (Has(entry.delegate, entry.key)) call(*entry.delegate);
    }
    return static_cast<int>(round.size());
  }

 private:
  struct Entry {
    Delegate* delegate;
    std::string key;
    bool operator==(const Entry& other) const { return delegate == other.delegate && key == other.key; }
  };
  std::vector<Entry> entries_;
};

}  // namespace platform_test
