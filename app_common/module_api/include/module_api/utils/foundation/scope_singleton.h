#pragma once

#include <atomic>
#include <mutex>

#include "base/scope_singleton.h"

namespace velmo_common::utils {

// Creates one T on first use, from any thread. The platform destroys it at shutdown, and a later call creates a new
// one. Don't use it for state that must live as long as the process. Call Get() only from the library's source files,
// because each DLL would get its own instance.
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
    delete instance;  // Outside the lock, because the destructor may use other singletons.
  }

  // Both are leaked on purpose, because destructors of static objects may still call Get().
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
