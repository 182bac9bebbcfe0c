#pragma once

#include <cstdint>

namespace util::applifecycle {

class IAppLifecycleListener {
 public:
  virtual void OnResume(uint64_t value) = 0;  // nobody reads the value
  virtual void OnPause() = 0;
  virtual void OnStop() {}
  virtual ~IAppLifecycleListener() = default;
};

// Main looper. Adding twice lists once; removing one that was never added does nothing; both are allowed inside a
// callback.
void AddAppLifecycleListener(IAppLifecycleListener* listener);
void RemoveAppLifecycleListener(IAppLifecycleListener* listener);

}  // namespace util::applifecycle
