// Parses chat texts on a 1 MB stack, the size of a Windows thread's. A text that overflows it crashes the benchmark.
// The cost is linear if bytes_per_second is about the same for 8 KB and for 64 KB.

#include <benchmark/benchmark.h>
#include <pthread.h>

#include <functional>
#include <string>

#include "base/log.h"
#include "module_api/utils/chat/chat_utils.h"

namespace {

constexpr size_t kStackSize = 1024 * 1024;

// Returns false if the thread could not be started.
bool RunOnSmallStack(std::function<void()> task) {
  const auto run = [](void* argument) -> void* {
    (*static_cast<std::function<void()>*>(argument))();
    return nullptr;
  };
  pthread_attr_t attributes;
  pthread_attr_init(&attributes);
  pthread_t thread;
  const bool started =
      pthread_attr_setstacksize(&attributes, kStackSize) == 0 && pthread_create(&thread, &attributes, run, &task) == 0;
  pthread_attr_destroy(&attributes);
  if (started) pthread_join(thread, nullptr);
  return started;
}

void Parse(benchmark::State& state, const std::string& text) {
  base::log::SetLogLevel(1);
  const velmo::VariantArray elements = {velmo::VariantMap{{"elem_type", 0}, {"text_elem_content", text}}};
  std::string tip;
  const bool ran = RunOnSmallStack([&] {
    for (auto _ : state) benchmark::DoNotOptimize(velmo::ChatUtils::ParseEmojiTextMixedMessage(elements, tip));
  });
  if (!ran) state.SkipWithError("cannot start a thread with a 1 MB stack");
  state.SetBytesProcessed(state.iterations() * text.size());
}

void OrdinaryChatText(benchmark::State& state) {
  Parse(state, "The slides are at https://example.com/talks/2025?page=3, please have a look before we start.");
}
BENCHMARK(OrdinaryChatText);

void HostileChatText(benchmark::State& state, std::string text, const std::string& repeated) {
  const size_t size = state.range(0);
  while (text.size() < size) text += repeated;
  Parse(state, text.substr(0, size));
}

void Sizes(benchmark::internal::Benchmark* benchmark) {
  benchmark->Arg(8 * 1024)->Arg(64 * 1024)->Unit(benchmark::kMillisecond);
}

BENCHMARK_CAPTURE(HostileChatText, one_link, "http://a.com/", "x")->Apply(Sizes);
BENCHMARK_CAPTURE(HostileChatText, trailing_dots, "http://a.com/", ".")->Apply(Sizes);
BENCHMARK_CAPTURE(HostileChatText, longest_links, "", "www.a.com/" + std::string(1990, 'x') + " ")->Apply(Sizes);
BENCHMARK_CAPTURE(HostileChatText, too_long_links, "", "www.a.com/" + std::string(1991, 'x') + " ")->Apply(Sizes);
BENCHMARK_CAPTURE(HostileChatText, short_links, "", "www.a.cn,")->Apply(Sizes);
BENCHMARK_CAPTURE(HostileChatText, near_misses, "", "www.1")->Apply(Sizes);
// Each search window ends inside "abcdefg", where the text looks like the start of a link that never ends.
BENCHMARK_CAPTURE(HostileChatText, cut_near_misses, std::string(1992, '/'), "www.a.abcdefg" + std::string(1687, '/'))
    ->Apply(Sizes)
    ->Arg(1024 * 1024);
BENCHMARK_CAPTURE(HostileChatText, unclosed_tags, "", "<a>")->Apply(Sizes);

}  // namespace
