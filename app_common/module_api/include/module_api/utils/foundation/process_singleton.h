#pragma once

#include <memory>
#include <mutex>
#include <utility>

#include "module_api/export.h"

namespace velmo_common::utils {

// Creates one T on first use, from any thread, and never destroys it. Unlike ScopeSingleton, the object survives
// shutdown, so references to it stay valid and destructors of other singletons can use it. Call Get() only from the
// library's source files, because each DLL would get its own instance.
//
//   Store& TheStore() { return ProcessSingleton<Store>::Get(); }
template <class T>
class ProcessSingleton;

// Destroys the object of every ProcessSingleton, so that the next Get() creates a new one. The test library
// velmo::module_testing calls this whenever a test client is destroyed. No other thread may be using the library.
VELMO_EXPORT void ResetProcessSingletonsForTesting();

// ---- Implementation ----

VELMO_EXPORT void RegisterProcessSingleton(void (*reset)());

template <class T>
class ProcessSingleton {
 public:
  static T& Get() {
    Slot& current = *slot();
    std::call_once(current.created, [&] { current.object.reset(new T()); });
    return *current.object;
  }

 private:
  struct Slot {
    std::once_flag created;
    std::unique_ptr<T> object;
  };

  static Slot*& slot() {
    static Slot* slot = [] {
      RegisterProcessSingleton(Reset);
      return new Slot;
    }();
    return slot;
  }

  static void Reset() { delete std::exchange(slot(), new Slot); }
};

}  // namespace velmo_common::utils
