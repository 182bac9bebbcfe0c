#pragma once

#include <exception>
#include <functional>

#include "base/location.h"
#include "base/threading.h"

namespace base::future {

enum class FutureState { kPending = 0, kValue = 1, kCancelled = 2, kException = 3 };    // only the 2 is fixed

template <class T> class FutureValue {              // the outcome: a value, an exception, or neither after a cancel
 public:
  bool HasValue() const;
  const T& Value() const;                                                 // only with HasValue()
  std::exception_ptr Exception() const;                                   // null without one
};

}  // namespace base::future

namespace base::threading {

// Shares one state with its promise. Copyable. Dropping it changes nothing: the work goes on, continuations still run.
// A default-made one is empty: never completes, every call on it is harmless.
template <class T> class Future {
 public:
  Future();
  bool IsValid() const;                                                   // not empty
  future::FutureState State() const;
  void Cancel();                                                          // pending becomes cancelled, else nothing

  // Both run once, later, on `executor`, also when the state has completed already; any number may be attached.
  void OnResult(Executor* executor, std::function<void(const future::FutureValue<T>&)> then);  // whatever the outcome
  void OnValue(Executor* executor, std::function<void(const T&)> then);   // only with a value
};

// Any thread. The first outcome stays, later ones are dropped without a word. Destroying the promise completes nothing:
// without an outcome the future stays pending for ever.
template <class T> class Promise {
 public:
  Promise();
  Future<T> GetFuture() const;
  void SetValue(const Location& from, T value);
  void SetException(const Location& from, std::exception_ptr error);
  // One a state; a new one replaces it. Called once, at the change, on the thread that makes it and outside any lock;
  // not called when the state had changed before.
  void SetStateChangeCallback(std::function<void(const Future<T>&, future::FutureState)> callback);
};

}  // namespace base::threading
