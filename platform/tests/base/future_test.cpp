/*
 * Checks that a future completes once, with whichever of value, exception or cancellation comes
 * first. Result and value callbacks are posted to a looper, so with the simulated client they wait
 * for Run(), whereas the state change callback runs inside the completing call. Further tests
 * cover the release of captured objects and a race between real threads.
 */
#include "base/future.h"

#include <gmock/gmock.h>

#include <atomic>
#include <string>
#include <thread>

#include "testing/client.h"

namespace base::threading {
namespace {

using future::FutureState;
using future::FutureValue;
using testing::ElementsAre;

Looper* MainLooper() { return LooperThread::MainLooper(); }

TEST(Futures, DeliverOnlyTheFirstOutcomeAsynchronously) {
  // Each row completes the promise in its own way. `outcome` is the text that the OnResult()
  // callback below derives from the result.
  struct {
    const char* name;
    std::function<void(Promise<std::string>&)> complete;
    FutureState state;
    std::string outcome;
  } cases[] = {
      {"value", [](auto& promise) { promise.SetValue(BASE_HERE, "text"); }, FutureState::kValue, "text"},
      {"exception", [](auto& promise) { promise.SetException(BASE_HERE, std::make_exception_ptr(1)); },
       FutureState::kException, "exception"},
      {"cancelled", [](auto& promise) { promise.GetFuture().Cancel(); }, FutureState::kCancelled, "neither"},
  };
  for (const auto& [name, complete, state, outcome] : cases) {
    SCOPED_TRACE(name);
    platform_test::Client client;
    Promise<std::string> promise;
    Future<std::string> future = promise.GetFuture();
    std::vector<std::string> results, values;
    auto attach = [&] {
      future.OnResult(MainLooper(), [&](const FutureValue<std::string>& result) {
        results.push_back(result.HasValue() ? result.Value() : result.Exception() ? "exception" : "neither");
      });
      future.OnValue(MainLooper(), [&](const std::string& value) { values.push_back(value); });
    };
    attach();
    client.Run();
    EXPECT_EQ(future.State(), FutureState::kPending);

    complete(promise);
    // Attached once before and once after completion, so each outcome must arrive twice: the first
    // row gives "text" two times and two values, the other rows give no values.
    attach();
    // Both later attempts must be ignored and leave the first state in place.
    promise.SetValue(BASE_HERE, "too late");
    future.Cancel();
    EXPECT_EQ(future.State(), state);
    EXPECT_THAT(results, ElementsAre());
    // Dropping the last named future must not drop the callbacks that are still waiting to run.
    future = {};
    client.Run();
    EXPECT_THAT(results, ElementsAre(outcome, outcome));
    EXPECT_EQ(values.size(), state == FutureState::kValue ? 2u : 0u);
  }
}

TEST(Futures, NotifyOnlyTheLatestCallbackWhichMayDestroyThePromise) {
  platform_test::Client client;
  auto promise = std::make_unique<Promise<int>>();
  Future<int> future = promise->GetFuture();
  std::vector<FutureState> changes;
  // Must not be called, because setting the next callback replaces it.
  promise->SetStateChangeCallback([&](auto&, FutureState) { ADD_FAILURE() << "replaced"; });
  promise->SetStateChangeCallback([&](const Future<int>& changed, FutureState state) {
    // Destroys the promise and the outer future during the notification, yet `changed` has to stay
    // usable.
    promise.reset();
    future = {};
    EXPECT_EQ(changed.State(), state);  // would deadlock if the lock were held
    changes.push_back(state);
  });
  // Cancels through a temporary copy, so that the callback can reset `future` without touching the
  // object whose Cancel() is running.
  Future<int>(future).Cancel();
  EXPECT_THAT(changes, ElementsAre(FutureState::kCancelled));

  Promise<int> completed;
  completed.SetValue(BASE_HERE, 1);
  // The promise is already complete, and a callback set afterwards is not told about the past
  // change.
  completed.SetStateChangeCallback([&](auto&, FutureState) { ADD_FAILURE() << "came after the change"; });
}

TEST(Futures, ReleaseTheirCallbacksIfNeverCompleted) {
  auto held = std::make_shared<int>();
  Future<int> future;
  future.OnValue(MainLooper(), [held](int) {});  // a future without a promise
  {
    Promise<int> promise;
    future = promise.GetFuture();
    future.OnValue(MainLooper(), [held](int) {});
  }
  // Destroying the promise does not complete the future or cancel it.
  EXPECT_EQ(future.State(), FutureState::kPending);
  // The two owners are `held` and the callback on the second future. The copy given to the future
  // without a promise is already gone.
  EXPECT_EQ(held.use_count(), 2);
  future = {};
  EXPECT_EQ(held.use_count(), 1);
}

TEST(RealThreads, RacingSetValueAndCancelCompleteTheFutureOnce) {
  platform_test::Client client(platform_test::Client::kRealTime);
  for (int round = 0; round < 200; ++round) {
    Promise<std::string> promise;
    Future<std::string> future = promise.GetFuture();
    std::atomic<int> changes{0}, results{0};
    // Set before the threads start, so it cannot miss the change.
    promise.SetStateChangeCallback([&](auto&, FutureState) { ++changes; });
    std::thread sets([&] { promise.SetValue(BASE_HERE, std::string(100, 'x')); });
    std::thread cancels([&] { future.Cancel(); });
    // May be attached before or after the completion, depending on the threads, and must be called
    // either way.
    future.OnResult(LooperThread::WorkerLooper(), [&](const FutureValue<std::string>& result) {
      // Either side may win the race, but the result and the state must agree on which one did.
      EXPECT_EQ(result.HasValue(), future.State() == FutureState::kValue);
      ++results;
    });
    // Both threads use this round's locals, so they must end before the round does. The wait for
    // `results` covers the looper callback in the same way.
    sets.join();
    cancels.join();
    while (results == 0) std::this_thread::yield();
    EXPECT_EQ(changes, 1);
  }
}

}  // namespace
}  // namespace base::threading
