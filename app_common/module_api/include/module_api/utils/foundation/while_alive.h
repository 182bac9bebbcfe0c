#pragma once

#include <utility>

namespace velmo_common::utils {

// A callback of `owner`, for alerts, answers and tasks that may come after it has gone: it does nothing then, and while
// it runs it keeps the owner alive. The owner is held by std::shared_ptr.
//
//   WhileAlive(this, [this](int64_t, int button, Variant*) { OnAlertButton(button); })
template <class T, class Function>
auto WhileAlive(T* owner, Function function) {
  return [weak = owner->weak_from_this(), function = std::move(function)](auto&&... arguments) mutable {
    if (auto alive = weak.lock()) function(std::forward<decltype(arguments)>(arguments)...);
  };
}

}  // namespace velmo_common::utils
