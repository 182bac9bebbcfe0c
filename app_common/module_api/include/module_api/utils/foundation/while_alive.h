#pragma once

#include <memory>
#include <type_traits>
#include <utility>

namespace velmo_common::utils {

class Life;

// Wraps a callback that may run after `owner` is destroyed. The wrapper does nothing once the owner is gone, and keeps
// the owner alive while it runs. `owner` must already be held by a std::shared_ptr. Otherwise, for example in its
// constructor, use Life.
//
//   WhileAlive(this, [this](int64_t, int button, Variant*) { OnAlertButton(button); })
//
// Call a view model's wrapper only on the main thread, because it may release the last reference to the view model. If
// a reply arrives on another thread, post the wrapper to the main thread from there.
template <class T, class Function>
auto WhileAlive(T* owner, Function function) {
  return [weak = owner->weak_from_this(), function = std::move(function)](auto&&... arguments) mutable {
    auto alive = weak.lock();
    if (!alive) return;
    // Holding a Life's token would hide its owner's destruction from expired() checks inside the callback.
    if constexpr (std::is_same_v<std::remove_const_t<T>, Life>) alive.reset();
    function(std::forward<decltype(arguments)>(arguments)...);
  };
}

// Lifetime token for an object that is not held by a std::shared_ptr. Keep it as a member and pass it to WhileAlive():
// `WhileAlive(&life_, ...)`. This skips the callback after the object is destroyed, but cannot keep the object alive
// during the callback. To detect destruction inside a call to a delegate or model:
//
//   const auto alive = life_.weak_from_this();
//   delegate_->OnQuit();
//   if (alive.expired()) return;
//
// A copy gets a token of its own.
class Life {
 public:
  Life() = default;
  Life(const Life&) : Life() {}
  Life& operator=(const Life&) { return *this; }
  std::weak_ptr<void> weak_from_this() const { return token_; }

  // Disables the callbacks that have been wrapped so far, as if the owner had been destroyed.
  void Renew() { token_ = std::make_shared<char>(); }

 private:
  std::shared_ptr<void> token_ = std::make_shared<char>();
};

}  // namespace velmo_common::utils
