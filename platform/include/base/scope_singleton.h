#pragma once

#include <functional>

namespace base {

// Keeps `destroy` and runs it once at shutdown, last registered first. Never runs it inside this call: callers hold the
// spin flag that the routine takes. After it ran, the accessor may create anew and register again; what is created
// during shutdown is destroyed too. Any thread, also while the program's static objects are being built.
void RegisterScopeSingleton(void* holder, std::function<void()> destroy);

}  // namespace base
