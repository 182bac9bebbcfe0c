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

// Promises and futures whose callbacks run on an executor.

namespace base::future {

// Only the value of kCancelled is fixed by the client.
enum class FutureState { kPending = 0, kValue = 1, kCancelled = 2, kException = 3 };

// The outcome of a future: a value, an exception, or neither if it was cancelled.
template <class T>
class FutureValue {
 public:
  FutureValue() = default;
  explicit FutureValue(T value) : value_(std::move(value)) {}
  explicit FutureValue(std::exception_ptr exception) : exception_(std::move(exception)) {}

  bool HasValue() const { return value_.has_value(); }
  const T& Value() const { return *value_; }                   // Requires HasValue().
  std::exception_ptr Exception() const { return exception_; }  // Null if there is none.

 private:
  std::optional<T> value_;
  std::exception_ptr exception_;
};

// The state that a promise shares with its futures. An implementation detail.
class SharedState : public std::enable_shared_from_this<SharedState> {
 public:
  using Continuation = std::function<void(const SharedState&)>;
  using ChangeCallback = std::function<void(const std::shared_ptr<SharedState>&, FutureState)>;

  virtual ~SharedState() = default;
  FutureState State() const;

  // Calls `store` to save the outcome and changes the state. Does nothing if it is already complete.
  void Complete(FutureState state, const std::function<void()>& store);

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
  FutureValue<T> outcome;  // Written once, before the state changes.
};

}  // namespace base::future

namespace base::threading {

// The receiving end of a Promise. Copies share one state. Destroying a future cancels nothing: the work continues and
// the callbacks still run. A default-constructed future is invalid: it never completes, and calls on it do nothing.
template <class T>
class Future {
 public:
  Future() = default;
  bool IsValid() const { return state_ != nullptr; }
  future::FutureState State() const { return state_ ? state_->State() : future::FutureState::kPending; }

  // Cancels the future if it is still pending.
  void Cancel() {
    if (state_) state_->Complete(future::FutureState::kCancelled, [] {});
  }

  // Runs `then` once on `executor` when the future completes, whatever the outcome. It never runs inside this call,
  // even if the future is already complete. Any number of callbacks may be attached.
  void OnResult(Executor* executor, std::function<void(const future::FutureValue<T>&)> then) {
    if (!state_) return;
    state_->WhenComplete(executor, [then = std::move(then)](const future::SharedState& state) {
      then(static_cast<const future::TypedState<T>&>(state).outcome);
    });
  }

  // Like OnResult(), but runs `then` only if the future completes with a value.
  void OnValue(Executor* executor, std::function<void(const T&)> then) {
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

// Completes a Future. Thread-safe. The first outcome wins; later ones are silently ignored. If the promise is destroyed
// without an outcome, its future stays pending forever.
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

  // Sets the callback for the completion of the future, replacing any earlier one. It is called once, on the thread
  // that completes the future, with no lock held. It is not called if the future is already complete.
  void SetStateChangeCallback(std::function<void(const Future<T>&, future::FutureState)> callback) {
    state_->SetChangeCallback([callback = std::move(callback)](const auto& state, future::FutureState changed) {
      if (callback) callback(Future<T>(std::static_pointer_cast<future::TypedState<T>>(state)), changed);
    });
  }

 private:
  std::shared_ptr<future::TypedState<T>> state_;
};

}  // namespace base::threading
