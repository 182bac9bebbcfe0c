#pragma once

#include <algorithm>
#include <atomic>
#include <memory>
#include <utility>
#include <vector>

namespace framework {

// A list that may be modified or destroyed during iteration. Iteration uses a snapshot, which skips items that were
// removed or added after it was taken. An item stays alive as long as any snapshot contains it. The list is not
// thread-safe, but a snapshot may be iterated on any thread.
template <class T>
class SnapshotList {
 private:
  struct Entry {
    explicit Entry(T item) : item(std::move(item)) {}
    T item;
    std::atomic<bool> removed{false};
  };
  using Entries = std::vector<std::shared_ptr<Entry>>;

 public:
  class Snapshot {
   public:
    Snapshot() = default;

    // Calls `visit` for each item until it returns false.
    template <class Visit>
    void Walk(Visit&& visit) const {
      if (!entries_) return;
      for (const auto& entry : *entries_) {
        if (!entry->removed && !visit(std::as_const(entry->item))) return;
      }
    }

   private:
    friend class SnapshotList;
    explicit Snapshot(std::shared_ptr<const Entries> entries) : entries_(std::move(entries)) {}
    std::shared_ptr<const Entries> entries_;
  };

  SnapshotList() = default;
  SnapshotList(const SnapshotList&) = delete;
  SnapshotList& operator=(const SnapshotList&) = delete;
  ~SnapshotList() {
    RemoveIf([](const T&) { return true; });
  }

  Snapshot Now() const { return Snapshot(entries_); }

  void Add(T item) {
    AddBefore(std::move(item), [](const T&) { return false; });
  }
  // Inserts `item` before the first item for which `follows` returns true, or at the end if there is none.
  template <class Follows>
  void AddBefore(T item, Follows follows) {
    auto changed = std::make_shared<Entries>(*entries_);
    auto place = std::find_if(changed->begin(), changed->end(), [&](auto& entry) { return follows(entry->item); });
    changed->insert(place, std::make_shared<Entry>(std::move(item)));
    entries_ = std::move(changed);
  }

  // Removes the matching items and returns a snapshot that keeps them alive. Their destructors therefore run after the
  // list has been updated, and may safely use or destroy it.
  template <class Matches>
  Snapshot RemoveIf(Matches matches) {
    auto should_remove = [&](const auto& entry) { return matches(std::as_const(entry->item)); };
    if (std::none_of(entries_->begin(), entries_->end(), should_remove)) return {};
    auto kept = std::make_shared<Entries>();
    for (const auto& entry : *entries_) {
      if (should_remove(entry)) {
        entry->removed = true;
      } else {
        kept->push_back(entry);
      }
    }
    return Snapshot(std::exchange(entries_, std::move(kept)));
  }

 private:
  std::shared_ptr<const Entries> entries_ = std::make_shared<Entries>();
};

}  // namespace framework
