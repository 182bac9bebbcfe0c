/*
 * Renders the calling thread's stack as text, one symbol per line, with at most 64 frames.
 */
#include <execinfo.h>

#include <cstdlib>
#include <memory>

#include "testing/outside.h"
#include "velmosdk/environment.h"

namespace velmosdk::utils::performance {
namespace {

constexpr int kMostFrames = 64;

std::string CurrentStack() {
  void* frames[kMostFrames];
  int count = backtrace(frames, kMostFrames);
  // backtrace_symbols allocates one block for the pointers and the strings together, so a single
  // free releases both. It returns null on failure, and the loop then adds nothing, which leaves
  // the text empty.
  std::unique_ptr<char*, void (*)(void*)> names(backtrace_symbols(frames, count), std::free);
  std::string stack;
  for (int i = 0; names && i < count; ++i) stack.append(names.get()[i]).append("\n");
  return stack;
}

}  // namespace

std::string DumpCurrentThreadStack() { return OUTSIDE(performance::DumpCurrentThreadStack, CurrentStack()); }

void SetCustomEventErrorReportDelegate(std::function<void(std::string, std::map<std::string, std::string>)> delegate) {
  OUTSIDE(performance::SetCustomEventErrorReportDelegate, void(), delegate);
}

}  // namespace velmosdk::utils::performance
