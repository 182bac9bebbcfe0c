#include <benchmark/benchmark.h>

#include "module_api/utils/foundation/log.h"

// A disabled log line should cost no more than checking the level, so the first two benchmarks should take the same
// time.
namespace {

void LogLevelCheck(benchmark::State& state) {
  base::log::SetLogLevel(1);
  for (auto _ : state) benchmark::DoNotOptimize(base::log::GetLogLevel() < 6);
}
BENCHMARK(LogLevelCheck);

void DisabledLogLine(benchmark::State& state) {
  base::log::SetLogLevel(1);
  const std::string name = "a text";
  for (auto _ : state) VELMO_LOG(Trace) << "name = " << name << ", number = " << 42 << ", copy = " << std::string(name);
}
BENCHMARK(DisabledLogLine);

void EnabledLogLine(benchmark::State& state) {
  base::log::SetLogLevel(6);
  const std::string name = "a text";
  for (auto _ : state) VELMO_LOG(Trace) << "name = " << name << ", number = " << 42 << ", copy = " << std::string(name);
}
BENCHMARK(EnabledLogLine);

}  // namespace
