#pragma once

#include <mutex>
#include <utility>

namespace velmo {

// A value that can only be used under its lock:
//
//   ids_.With([&](auto& ids) { ids.push_back(id); });
//
// The function must not call With() on the same object or call a delegate. Copying and moving affect only the value.
template <class T>
class Guarded {
 public:
  Guarded() = default;
  Guarded(const Guarded& other) : value_(other.Copy()) {}
  Guarded(Guarded&& other) : value_(other.Exchange(T())) {}
  Guarded& operator=(const Guarded& other) {
    Exchange(other.Copy());
    return *this;
  }
  Guarded& operator=(Guarded&& other) {
    Exchange(other.Exchange(T()));
    return *this;
  }

  template <class Function>
  auto With(Function function) {
    std::lock_guard guard(lock_);
    return function(value_);
  }

 private:
  T Copy() const {
    std::lock_guard guard(lock_);
    return value_;
  }
  T Exchange(T value) {
    std::lock_guard guard(lock_);
    return std::exchange(value_, std::move(value));
  }

  mutable std::mutex lock_;
  T value_;
};

}  // namespace velmo
