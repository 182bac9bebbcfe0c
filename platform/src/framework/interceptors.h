#pragma once

#include <memory>
#include <mutex>

#include "framework/interceptor.h"
#include "framework/snapshot_list.h"

namespace framework::module {

// All interceptors registered in this process.
struct Interceptors {
  SnapshotList<std::shared_ptr<IViewModelCreateInterceptor>> create;
  SnapshotList<std::shared_ptr<IViewModelReleaseListener>> release;
  SnapshotList<IViewModelActionInterceptor*> action;
  SnapshotList<IUIDialogInterceptor*> dialog;
  SnapshotList<IResourceInterceptor*> resource;

  static Interceptors& Get();
  static bool MainHasReturned();
  std::mutex lock;  // guards the lists; never held while calling an interceptor
};

// Calls `call` for each interceptor in `list`, in registration order. Does nothing once main() has returned, because
// interceptors registered by raw pointer may have been destroyed. Thread-safe, because any thread may read localized
// strings.
template <class T, class Call>
void ForEachInterceptor(SnapshotList<T> Interceptors::*list, Call call) {
  if (Interceptors::MainHasReturned()) return;
  auto& all = Interceptors::Get();
  auto now = [&] {
    std::lock_guard guard(all.lock);
    return (all.*list).Now();
  }();
  now.Walk([&](const T& interceptor) {
    call(interceptor);
    return true;
  });
}

}  // namespace framework::module
