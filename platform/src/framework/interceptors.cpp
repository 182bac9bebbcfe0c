/*
 * Registers interceptors in the shared lists of Interceptors and records when main() has ended.
 * The service methods pass a pointer to the list member to Add() or Remove(), which change that
 * list under the shared mutex. ForEachInterceptor() takes its snapshot under the same mutex but
 * calls the interceptors after unlocking it, and does nothing once main_has_returned is set.
 */
#include "framework/interceptors.h"

#include <atomic>

#include "testing/outside.h"
#include "testing/process_wide.h"

namespace framework::module {
namespace {

std::atomic<bool> main_has_returned{false};

// Detects the end of main(). Only the main thread creates an instance, during static initialization. It is destroyed
// after main() returns and before any static object.
struct MainThread {
  bool here = true;
  ~MainThread() { main_has_returned = true; }
};
thread_local MainThread main_thread;
// Reading the member makes the main thread construct its thread_local. Without this use it might
// never be constructed, and then no destructor would set the flag.
[[maybe_unused]] const bool main_thread_is_here = main_thread.here;

template <class T>
void Add(SnapshotList<T> Interceptors::*list, T interceptor) {
  if (!interceptor) return;
  auto& all = Interceptors::Get();
  std::lock_guard guard(all.lock);
  (all.*list).Add(std::move(interceptor));
}

// Erases every entry equal to `interceptor`, so one added twice is gone after one call. These
// lists hold raw pointers, so dropping the returned snapshot under the lock destroys no
// interceptor.
template <class T>
void Remove(SnapshotList<T*> Interceptors::*list, T* interceptor) {
  auto& all = Interceptors::Get();
  std::lock_guard guard(all.lock);
  (all.*list).RemoveIf([=](T* other) { return other == interceptor; });
}

class ModuleInterceptorService : public IModuleInterceptorService {
 public:
  void AddCreateInterceptor(std::shared_ptr<IViewModelCreateInterceptor> interceptor) override {
    Add(&Interceptors::create, std::move(interceptor));
  }
  void AddReleaseListener(std::shared_ptr<IViewModelReleaseListener> listener) override {
    Add(&Interceptors::release, std::move(listener));
  }
  void AddActionInterceptor(IViewModelActionInterceptor* interceptor) override {
    Add(&Interceptors::action, interceptor);
  }
  void RemoveActionInterceptor(IViewModelActionInterceptor* interceptor) override {
    Remove(&Interceptors::action, interceptor);
  }
  void AddDialogInterceptor(IUIDialogInterceptor* interceptor) override { Add(&Interceptors::dialog, interceptor); }
  void AddResourceInterceptor(IResourceInterceptor* interceptor) override { Add(&Interceptors::resource, interceptor); }
  void RemoveResourceInterceptor(IResourceInterceptor* interceptor) override {
    Remove(&Interceptors::resource, interceptor);
  }
};

}  // namespace

Interceptors& Interceptors::Get() { return *platform_test::Own<Interceptors>(); }

bool Interceptors::MainHasReturned() { return main_has_returned; }

IModuleInterceptorService* GetModuleInterceptorService() { return platform_test::Own<ModuleInterceptorService>(); }

}  // namespace framework::module
