#pragma once

#include <cstdint>

namespace util::applifecycle {

// Notified when the application is resumed or paused.
class IAppLifecycleListener {
 public:
  virtual void OnResume(uint64_t value) = 0;  // `value` is unused.
  virtual void OnPause() = 0;
  virtual ~IAppLifecycleListener() = default;
};

// Main thread only; both may be called from a callback. Adding a listener twice, or removing one that was never added,
// has no effect.
void AddAppLifecycleListener(IAppLifecycleListener* listener);
void RemoveAppLifecycleListener(IAppLifecycleListener* listener);

}  // namespace util::applifecycle
