// Clears the tool service's dialog flag when an alert opens, and sets it again when an alert closes.

#include <cstdint>

#include "framework/interceptor.h"
#include "velmosdk/services.h"

namespace velmo_common::utils::vmleak {
namespace {

class DialogInterceptor : public framework::module::IUIDialogInterceptor {
 public:
  void OnDialogOpened(int64_t) override { SetFlag(false); }
  void OnDialogClosed(int64_t) override { SetFlag(true); }

 private:
  void SetFlag(bool flag) {
    auto* service = flag != flag_ ? velmosdk::utils::service::GetToolService() : nullptr;
    if (!service) return;
    flag_ = flag;
    service->SetDialogFlag(flag);
  }

  bool flag_ = true;
};

// Runs while the library is being loaded, so it must not use other static objects. The interceptor is leaked on
// purpose, because the framework keeps the pointer and alerts may still close while the process exits.
[[maybe_unused]] const bool installed = [] {
  framework::module::GetModuleInterceptorService()->AddDialogInterceptor(new DialogInterceptor);
  return true;
}();

}  // namespace
}  // namespace velmo_common::utils::vmleak
