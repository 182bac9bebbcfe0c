#pragma once

namespace base {

// Stops the looper threads, removes the log hooks and destroys the scope singletons, in that order. Everything can be
// used again afterwards.
void Shutdown();

// Schedules a Shutdown() for process exit, after which posted tasks are always dropped. Exit handlers and static
// destructors run in reverse order, so this shutdown precedes the destruction of all static objects that exist now.
void ShutDownAtExit();

// Destroys the scope singletons, newest first. Only for use by Shutdown().
void DestroyScopeSingletons();

namespace log {
// Removes all log hooks and waits for running ones to return. Only for use by Shutdown().
void RemoveHooks();
}  // namespace log

}  // namespace base
