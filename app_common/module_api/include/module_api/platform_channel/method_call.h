#pragma once

#include <cstdint>
#include <string>

#include "base/future.h"
#include "framework/context.h"
#include "framework/value.h"
#include "module_api/export.h"
#include "qzui/observable.h"

// Calls methods of the native host, the client's operating-system-specific layer. Methods have names such as
// "screen.enum" or "audio.play". See area_calls.h for typed wrappers. `view_context` identifies the calling view. Main
// thread only.
namespace platform_channel {

struct MethodCallResult {
  int64_t code = 0;  // 0 means success.
  std::string message;
  std::string details;
  framework::Variant result;  // The format depends on the method.
};

// Blocks until the host replies. The result's code is -1 if the host does not accept the call.
VELMO_EXPORT MethodCallResult InvokeSync(const framework::ViewContext& view_context, std::string method,
                                         framework::Variant arguments);

// Starts a call. The host may reply at any time and on any thread, or never. Canceling the future cancels the call. The
// future fails with an exception if the host does not accept the call.
VELMO_EXPORT base::threading::Future<MethodCallResult> InvokeAsync(const framework::ViewContext& view_context,
                                                                   std::string method, framework::Variant arguments);

// Returns an observable for a state that the host keeps up to date, such as "AppThemeManager.AppThemeType". The
// observable is empty if the host does not know the state.
VELMO_EXPORT QZObservableObject InvokeGetState(const std::string& state, const framework::ViewContext& view_context);

// An interface for client modules that listen to host events. The library itself never calls it.
class VELMO_EXPORT PlatformChannelSubscriber {
 public:
  virtual ~PlatformChannelSubscriber() = default;
  virtual void OnPlatformChannelEvent(const framework::Variant& event) = 0;
};

}  // namespace platform_channel
