#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <utility>
#include <vector>

#include "base/location.h"
#include "base/threading.h"

namespace base::future {

enum class FutureState { kPending = 0, kValue = 1, kCancelled = 2, kException = 3 };  // only the 2 is fixed

template <class T>
class FutureValue {  // the outcome: a value, an exception, or neither after a cancel
 public:
  FutureValue() = default;
  explicit FutureValue(T value) : value_(std::move(value)) {}
  explicit FutureValue(std::exception_ptr exception) : exception_(std::move(exception)) {}

  bool HasValue() const { return value_.has_value(); }
  const T& Value() const { return *value_; }                   // only with HasValue()
  std::exception_ptr Exception() const { return exception_; }  // null without one

 private:
  std::optional<T> value_;
  std::exception_ptr exception_;
};

// What the futures of all types have in common; not for callers.
class SharedState : public std::enable_shared_from_this<SharedState> {
 public:
  using Continuation = std::function<void(const SharedState&)>;
  using ChangeCallback = std::function<void(const std::shared_ptr<SharedState>&, FutureState)>;

  virtual ~SharedState() = default;
  FutureState State() const;
  void Complete(FutureState state,
                const std::function<void()>& store);  // only the first time; `store` keeps the outcome
  void WhenComplete(threading::Executor* executor, Continuation then);
  void SetChangeCallback(ChangeCallback callback);

 private:
  void Continue(threading::Executor* executor, Continuation then);

  mutable std::mutex lock_;
  FutureState state_ = FutureState::kPending;
  std::vector<std::pair<threading::Executor*, Continuation>> waiting_;
  ChangeCallback on_change_;
};

template <class T>
struct TypedState : SharedState {
  FutureValue<T> outcome;  // written once, before the state changes
};

}  // namespace base::future

namespace base::threading {

// Shares one state with its promise. Copyable. Dropping it changes nothing: the work goes on, continuations still run.
// A default-made one is empty: never completes, every call on it is harmless.
template <class T>
class Future {
 public:
  Future() = default;
  bool IsValid() const { return state_ != nullptr; }  // not empty
  future::FutureState State() const { return state_ ? state_->State() : future::FutureState::kPending; }
  void Cancel() {  // pending becomes cancelled, else nothing
    if (state_) state_->Complete(future::FutureState::kCancelled, [] {});
  }

  // Both run once, later, on `executor`, also when the state has completed already; any number may be attached.
  void OnResult(Executor* executor, std::function<void(const future::FutureValue<T>&)> then) {  // whatever the outcome
    if (!state_) return;
    state_->WhenComplete(executor, [then = std::move(then)](const future::SharedState& state) {
      then(static_cast<const future::TypedState<T>&>(state).outcome);
    });
  }
  void OnValue(Executor* executor, std::function<void(const T&)> then) {  // only with a value
    OnResult(executor, [then = std::move(then)](const future::FutureValue<T>& outcome) {
      if (outcome.HasValue()) then(outcome.Value());
    });
  }

 private:
  template <class>
  friend class Promise;
  explicit Future(std::shared_ptr<future::TypedState<T>> state) : state_(std::move(state)) {}

  std::shared_ptr<future::TypedState<T>> state_;
};

// Any thread. The first outcome stays, later ones are dropped without a word. Destroying the promise completes nothing:
// without an outcome the future stays pending for ever.
template <class T>
class Promise {
 public:
  Promise() : state_(std::make_shared<future::TypedState<T>>()) {}
  Future<T> GetFuture() const { return Future<T>(state_); }
  void SetValue(const Location& from, T value) {
    state_->Complete(future::FutureState::kValue, [&] { state_->outcome = future::FutureValue<T>(std::move(value)); });
  }
  void SetException(const Location& from, std::exception_ptr error) {
    state_->Complete(future::FutureState::kException,
                     [&] { state_->outcome = future::FutureValue<T>(std::move(error)); });
  }
  // One a state; a new one replaces it. Called once, at the change, on the thread that makes it and outside any lock;
  // not called when the state had changed before.
  void SetStateChangeCallback(std::function<void(const Future<T>&, future::FutureState)> callback) {
    state_->SetChangeCallback([callback = std::move(callback)](const auto& state, future::FutureState changed) {
      if (callback) callback(Future<T>(std::static_pointer_cast<future::TypedState<T>>(state)), changed);
    });
  }

 private:
  std::shared_ptr<future::TypedState<T>> state_;
};

}  // namespace base::threading
