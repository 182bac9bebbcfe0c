#pragma once

#include <memory>
#include <utility>

namespace velmo_common::utils {

// A callback of `owner`, for alerts, answers and tasks that may come after it has gone: it does nothing then, and while
// it runs it keeps the owner alive. The owner is held by std::shared_ptr; for others see Life.
//
//   WhileAlive(this, [this](int64_t, int button, Variant*) { OnAlertButton(button); })
template <class T, class Function>
auto WhileAlive(T* owner, Function function) {
  return [weak = owner->weak_from_this(), function = std::move(function)](auto&&... arguments) mutable {
    if (auto alive = weak.lock()) function(std::forward<decltype(arguments)>(arguments)...);
  };
}

// For an object that no std::shared_ptr holds, such as a manager that is a member of its view model. It has a Life as a
// member and hands that in: WhileAlive(&life_, ...). The callback keeps nothing alive then; an alert's view model is
// kept by the alert. A copy has a life of its own.
class Life {
 public:
  Life() = default;
  Life(const Life&) : Life() {}
  Life& operator=(const Life&) { return *this; }
  std::weak_ptr<void> weak_from_this() const { return token_; }

 private:
  std::shared_ptr<void> token_ = std::make_shared<char>();
};

}  // namespace velmo_common::utils
