/*
 * Stores one replaceable delegate and forwards multi-thread reports to it.
 * SetCustomEventDelegate() swaps the delegate atomically, and ReportMultiThread() loads it and
 * calls it without a lock, so both may run on different threads.
 */
#include "framework/trouble.h"

#include <functional>
#include <memory>
#include <utility>

#include "framework/interceptor.h"
#include "testing/outside.h"
#include "testing/process_wide.h"

namespace framework {
namespace {

using Properties = std::map<std::string, std::string>;
using Delegate = std::function<void(std::string event, Properties properties)>;

// Holds the "MultiThread" delegate. A call in progress keeps a replaced delegate alive.
class MultiThread {
 public:
  // Wraps even an empty delegate in an object, so the stored pointer is never null and
  // ReportMultiThread() may dereference it before testing the function.
  void Set(Delegate delegate) { std::atomic_store(&delegate_, std::make_shared<const Delegate>(std::move(delegate))); }
  std::shared_ptr<const Delegate> Get() const { return std::atomic_load(&delegate_); }
  void Reset() { Set(nullptr); }

 private:
  std::shared_ptr<const Delegate> delegate_ = std::make_shared<const Delegate>();
};

bool Set(const std::string& kind, Delegate delegate) {
  // Any other kind is refused, and the current delegate stays in place.
  if (kind != "MultiThread") return false;
  platform_test::Table<MultiThread>().Set(std::move(delegate));
  return true;
}

}  // namespace

bool SetCustomEventDelegate(const std::string& kind, Delegate handler) {
  return OUTSIDE(framework::SetCustomEventDelegate, Set(kind, std::move(handler)), kind, handler);
}

void ReportMultiThread(const std::string& event, const Properties& properties) {
  auto delegate = platform_test::Table<MultiThread>().Get();
  if (*delegate) (*delegate)(event, properties);
}

}  // namespace framework
