#pragma once

#include <atomic>
#include <mutex>

#include "base/scope_singleton.h"

namespace velmo_common::utils {

// The one T of the process: made by whoever asks first, on any thread, and destroyed by the platform at shutdown. Who
// asks later gets a new one.
//
//   static RecordManager* GetInstance() { return ScopeSingleton<RecordManager>::Get(); }
template <class T>
class ScopeSingleton {
 public:
  static T* Get() {
    if (T* instance = holder().load(std::memory_order_acquire)) return instance;
    std::lock_guard guard(lock());
    T* instance = holder().load(std::memory_order_relaxed);
    if (!instance) {
      instance = new T;
      holder().store(instance, std::memory_order_release);
      base::RegisterScopeSingleton(&holder(), Destroy);
    }
    return instance;
  }

 private:
  static void Destroy() {
    T* instance;
    {
      std::lock_guard guard(lock());
      instance = holder().exchange(nullptr);
    }
    delete instance;  // outside the lock: its destructor may ask for others
  }

  // Destructors of static objects still come here, so neither is ever destroyed.
  static std::atomic<T*>& holder() {
    static auto* holder = new std::atomic<T*>(nullptr);
    return *holder;
  }
  static std::mutex& lock() {
    static auto* lock = new std::mutex;
    return *lock;
  }
};

}  // namespace velmo_common::utils
