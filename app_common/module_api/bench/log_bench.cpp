#include <benchmark/benchmark.h>

#include "module_api/utils/foundation/log.h"

// A line below the current level costs no more than the test of the level: the first two take the same time.
namespace {

void TestOfTheLevel(benchmark::State& state) {
  base::log::SetLogLevel(1);
  for (auto _ : state) benchmark::DoNotOptimize(base::log::GetLogLevel() < 6);
}
BENCHMARK(TestOfTheLevel);

void LineBelowTheLevel(benchmark::State& state) {
  base::log::SetLogLevel(1);
  const std::string name = "a text";
  for (auto _ : state) VELMO_LOG(Trace) << "name = " << name << ", number = " << 42 << ", copy = " << std::string(name);
}
BENCHMARK(LineBelowTheLevel);

void LineThatIsPrinted(benchmark::State& state) {
  base::log::SetLogLevel(6);
  const std::string name = "a text";
  for (auto _ : state) VELMO_LOG(Trace) << "name = " << name << ", number = " << 42 << ", copy = " << std::string(name);
}
BENCHMARK(LineThatIsPrinted);

}  // namespace
