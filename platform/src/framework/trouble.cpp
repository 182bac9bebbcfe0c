#include "framework/trouble.h"

#include <functional>
#include <memory>
#include <mutex>
#include <utility>

#include "framework/interceptor.h"
#include "testing/outside.h"

namespace framework {
namespace {

using Properties = std::map<std::string, std::string>;
using Delegate = std::function<void(std::string event, Properties properties)>;

class Delegates {
 public:
  Delegates() {
    platform_test::AtReset([this] { Set(kMultiThread, nullptr); });
  }

  bool Set(const std::string& kind, Delegate delegate) {
    if (kind != kMultiThread) return false;
    auto set = std::make_shared<const Delegate>(std::move(delegate));
    std::lock_guard guard(lock_);
    multi_thread_.swap(set);
    return true;
  }
  std::shared_ptr<const Delegate> Get(const std::string& kind) {
    std::lock_guard guard(lock_);
    return kind == kMultiThread ? multi_thread_ : nullptr;
  }

 private:
  std::mutex lock_;
  std::shared_ptr<const Delegate> multi_thread_;
};

Delegates& All() { return *platform_test::Own<Delegates>(); }

}  // namespace

bool SetCustomEventDelegate(const std::string& kind, Delegate handler) {
  return OUTSIDE(framework::SetCustomEventDelegate, All().Set(kind, std::move(handler)), kind, handler);
}

void ReportTrouble(const std::string& kind, const std::string& event, const Properties& properties) {
  auto delegate = All().Get(kind);
  if (delegate && *delegate) (*delegate)(event, properties);
}

}  // namespace framework
