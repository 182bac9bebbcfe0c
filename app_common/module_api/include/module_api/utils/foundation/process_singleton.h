#pragma once

#include "module_api/export.h"

namespace velmo_common::utils {

// Creates one T on first use, from any thread, and never destroys it. Unlike ScopeSingleton, the object survives
// shutdown, so references to it stay valid and destructors of other singletons can use it. Call Get() only from the
// library's source files, because each DLL would get its own instance.
//
//   Store& TheStore() { return ProcessSingleton<Store>::Get(); }
template <class T>
class ProcessSingleton;

// Replaces the object of every ProcessSingleton with a new one. The library's test programs call this whenever a test
// client is destroyed. No other thread may be using the library.
VELMO_EXPORT void ResetProcessSingletonsForTesting();

// ---- Implementation ----

VELMO_EXPORT void RegisterProcessSingleton(void (*reset)());

template <class T>
class ProcessSingleton {
 public:
  static T& Get() { return *instance(); }

 private:
  static T*& instance() {
    static T* instance = [] {
      RegisterProcessSingleton(Reset);
      return new T();
    }();
    return instance;
  }

  static void Reset() {
    T* old = instance();
    instance() = new T();
    delete old;
  }
};

}  // namespace velmo_common::utils
