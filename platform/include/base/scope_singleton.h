#pragma once

#include <functional>

namespace base {

// Registers `destroy` to run once at shutdown, in reverse order of registration. It never runs during this call,
// because the caller holds a mutex that `destroy` also locks.
//
// A singleton may be created and registered again after it was destroyed. One that is created during shutdown is
// destroyed too. May be called on any thread, even during static initialization.
void RegisterScopeSingleton(void* holder, std::function<void()> destroy);

}  // namespace base
