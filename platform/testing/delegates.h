#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <vector>

#include "testing/process_wide.h"

namespace platform_test {

// The registered delegates or listeners of one type. Main thread only. Delegates are not owned. One may be removed and
// destroyed during a notification, and is not called afterwards. One that is added during a notification is first
// called by the next.
template <class Delegate>
class Delegates {
 public:
  // Returns the process-wide list for this type.
  static Delegates& Get() { return Table<Delegates>(); }

  // Has no effect if the delegate is already registered for `key`.
  void Add(Delegate* delegate, const std::string& key = "") {
    if (delegate && !Has(delegate, key)) entries_.push_back({delegate, key});
  }

  void Remove(Delegate* delegate, const std::string& key = "") {
    entries_.erase(std::remove(entries_.begin(), entries_.end(), Entry{delegate, key}), entries_.end());
  }

  // Removes the delegate for all keys.
  void RemoveAll(Delegate* delegate) {
    entries_.erase(
        std::remove_if(entries_.begin(), entries_.end(), [&](auto& entry) { return entry.delegate == delegate; }),
        entries_.end());
  }

  bool Has(Delegate* delegate, const std::string& key = "") const {
    return std::find(entries_.begin(), entries_.end(), Entry{delegate, key}) != entries_.end();
  }

  // Runs `call` once on each delegate of `key`, or on all delegates if `key` is empty. Returns their number.
  int Tell(const std::function<void(Delegate&)>& call, const std::string& key = "") {
    return TellThose([&](const std::string& own) { return key.empty() || own == key; }, call);
  }

  // Like Tell(), for the delegates whose key satisfies `listens`.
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
