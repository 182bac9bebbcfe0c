#pragma once

#include <memory>
#include <mutex>

#include "framework/interceptor.h"
#include "framework/snapshot_list.h"

namespace framework::module {

// All that were added in this process.
struct Interceptors {
  SnapshotList<std::shared_ptr<IViewModelCreateInterceptor>> create;
  SnapshotList<std::shared_ptr<IViewModelReleaseListener>> release;
  SnapshotList<IViewModelActionInterceptor*> action;
  SnapshotList<IUIDialogInterceptor*> dialog;
  SnapshotList<IResourceInterceptor*> resource;

  static Interceptors& Get();
  static bool MainHasReturned();
  std::mutex lock;  // of the lists; nobody is called under it
};

// In order of adding. Calls nobody once main has returned, because what was added by address may be gone by then.
// Any thread, for texts are read on all of them.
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
