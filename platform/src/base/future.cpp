#include "base/future.h"

namespace base::future {

FutureState SharedState::State() const {
  std::lock_guard guard(lock_);
  return state_;
}

void SharedState::Complete(FutureState state, const std::function<void()>& store) {
  auto self = shared_from_this();  // the callback may destroy the last promise
  decltype(waiting_) waiting;
  ChangeCallback on_change;
  {
    std::lock_guard guard(lock_);
    if (state_ != FutureState::kPending) return;
    store();
    state_ = state;
    waiting.swap(waiting_);
    on_change.swap(on_change_);
  }
  for (auto& [executor, then] : waiting) Continue(executor, std::move(then));
  if (on_change) on_change(self, state);
}

void SharedState::WhenComplete(threading::Executor* executor, Continuation then) {
  {
    std::lock_guard guard(lock_);
    if (state_ == FutureState::kPending) {
      waiting_.emplace_back(executor, std::move(then));
      return;
    }
  }
  Continue(executor, std::move(then));
}

void SharedState::SetChangeCallback(ChangeCallback callback) {
  std::lock_guard guard(lock_);
  if (state_ == FutureState::kPending) on_change_.swap(callback);
}

// Takes a reference to the state only once the continuation is scheduled. A pending state does not own itself, so it is
// freed with its last promise or future even if it never completes.
void SharedState::Continue(threading::Executor* executor, Continuation then) {
  executor->Execute([self = shared_from_this(), then = std::move(then)] { then(*self); });
}

}  // namespace base::future
