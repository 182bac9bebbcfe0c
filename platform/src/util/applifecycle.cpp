/*
 * Adds and removes listeners in one shared delegate list, so removal needs the same pointer that
 * was added.
 */
#include "util/applifecycle.h"

#include "testing/delegates.h"

namespace util::applifecycle {

using Listeners = platform_test::Delegates<IAppLifecycleListener>;

void AddAppLifecycleListener(IAppLifecycleListener* listener) { Listeners::Get().Add(listener); }

void RemoveAppLifecycleListener(IAppLifecycleListener* listener) { Listeners::Get().Remove(listener); }

}  // namespace util::applifecycle
