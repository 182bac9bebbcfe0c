/*
 * Connects view tracking to the module framework through an interceptor that reports finished
 * actions and attaches to the shared engine. InitInterceptor registers the interceptor first and
 * then starts loading the configuration. UninitInterceptor only unregisters it and leaves the
 * engine and its configuration as they are. A repeated call of either function returns early.
 */
#include "module_api/ptracker/ptracker_api.h"

#include "framework/interceptor.h"
#include "ptracker/ptracker_analytics.h"
#include "ptracker/ptracker_log.h"

namespace ptracker {
namespace {

using framework::module::GetModuleInterceptorService;
using framework::module::IModuleRuntime;

class PTrackerViewModelInterceptor : public framework::module::IViewModelActionInterceptor {
 public:
  void BeforeAction(IModuleRuntime*, int, int) override { PTrackerAnalytics::SharedInstance(); }
  // The framework passes the action first, but ExecuteTracking takes the view-model type first.
  // Both are ints, so the compiler would not notice a swap.
  void AfterAction(IModuleRuntime* runtime, int action, int view_model_type) override {
    PTrackerAnalytics::SharedInstance()->ExecuteTracking(view_model_type, action, runtime);
  }
  void BeforeAttach(IModuleRuntime*, int) override { PTrackerAnalytics::SharedInstance(); }
  void AfterAttach(IModuleRuntime* runtime, int view_model_type) override {
    PTrackerAnalytics::SharedInstance()->ExecuteTracking(view_model_type, kNoAction, runtime);
  }
  void BeforeDetach(IModuleRuntime*, int) override {}
  void AfterDetach(IModuleRuntime*, int) override {}
};

// Leaked on purpose, because the framework may keep the pointer until the process ends.
PTrackerViewModelInterceptor* GetInterceptor() {
  static auto* interceptor = new PTrackerViewModelInterceptor;
  return interceptor;
}

// Not locked, so both functions below belong on the same thread.
bool installed = false;

}  // namespace

void InitInterceptor() {
  if (installed) {
    PTRACKER_LOG(Trace) << "already initialized";
    return;
  }
  installed = true;
  GetModuleInterceptorService()->AddActionInterceptor(GetInterceptor());
  PTrackerAnalytics::SharedInstance()->InitConfig();
}

void UninitInterceptor() {
  if (!installed) {
    PTRACKER_LOG(Trace) << "not initialized";
    return;
  }
  installed = false;
  GetModuleInterceptorService()->RemoveActionInterceptor(GetInterceptor());
}

}  // namespace ptracker
