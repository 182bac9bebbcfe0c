#pragma once

#include <memory>

#include "module_api/utils/foundation/scope_singleton.h"

namespace velmo_common::utils {

// Like ScopeSingleton<T>::Get(), but the object is owned by a std::shared_ptr, so that shared_from_this() and
// WhileAlive() work on it. Shutdown releases that reference.
template <class T>
T* GetSharedScopeSingleton() {
  struct Owner {
    std::shared_ptr<T> instance = std::make_shared<T>();
  };
  return ScopeSingleton<Owner>::Get()->instance.get();
}

}  // namespace velmo_common::utils
