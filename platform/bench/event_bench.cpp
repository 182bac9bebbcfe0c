#include <benchmark/benchmark.h>

#include "framework/model.h"

namespace {

using framework::Variant;

struct TestModel : framework::ModelImpl {
  bool Call(int function, const Variant* parameter, Variant* result) override { return false; }
  using ModelImpl::FireEvent;
};

// Measures firing an event to many subscribers, such as a member change in a large meeting.
void BM_EventToSubscribers(benchmark::State& state) {
  constexpr int kEvent = 1;
  TestModel model;
  int64_t received = 0;
  for (int64_t key = 0; key < state.range(0); ++key) {
    model.SubscribeWithLocation(
        kEvent, key, [&received](const Variant*) { ++received; }, BASE_HERE);
  }
  const Variant payload = 7;
  for (auto _ : state) model.FireEvent(kEvent, &payload);
  state.SetItemsProcessed(received);
}
BENCHMARK(BM_EventToSubscribers)->Arg(1)->Arg(100);

}  // namespace
