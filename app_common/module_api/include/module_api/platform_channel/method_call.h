#pragma once

#include <cstdint>
#include <string>

#include "base/future.h"
#include "framework/context.h"
#include "framework/value.h"
#include "module_api/export.h"
#include "qzui/observable.h"

// Asks the host of the client for something by name: "screen.enum", "audio.play". area_calls.h has functions for the
// methods in use. `view_context`: the view that asks. Main looper.
namespace platform_channel {

struct MethodCallResult {
  int64_t code = 0;  // 0: success
  std::string message;
  std::string details;
  framework::Variant result;  // each method has its own
};

// Waits for the answer. Its code is -1 when the host takes no calls.
VELMO_EXPORT MethodCallResult InvokeSync(const framework::ViewContext& view_context, std::string method,
                                         framework::Variant arguments);

// The host answers when it likes, on any thread, or never. Cancelling the future cancels the call. The future ends with
// an exception when the host takes no calls.
VELMO_EXPORT base::threading::Future<MethodCallResult> InvokeAsync(const framework::ViewContext& view_context,
                                                                   std::string method, framework::Variant arguments);

// A state that the host keeps up to date, such as "AppThemeManager.AppThemeType". Empty when the host doesn't know it.
VELMO_EXPORT QZObservableObject InvokeGetState(const std::string& state, const framework::ViewContext& view_context);

// For modules of the client that listen to the host; the library itself calls none.
class VELMO_EXPORT PlatformChannelSubscriber {
 public:
  virtual ~PlatformChannelSubscriber() = default;
  virtual void OnPlatformChannelEvent(const framework::Variant& event) = 0;
};

}  // namespace platform_channel
