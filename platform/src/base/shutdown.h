#pragma once

namespace base {

// Ends looper threads, then log hooks, then scope singletons. Everything can be used again afterwards.
void Shutdown();

// Asks for a shutdown when the process exits; after that one, posted tasks stay dropped. Exit takes its steps in
// reverse order, so each call puts a shutdown before the end of all static objects that exist by now.
void ShutDownAtExit();

// The steps, for Shutdown only.
void DestroyScopeSingletons();
namespace log {
void RemoveHooks();  // returns when none runs any more
}

}  // namespace base
