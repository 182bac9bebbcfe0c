#pragma once

#include "framework/context.h"
#include "module_api/export.h"

// What the host of the client does for its views, one namespace for each area. Main looper.
namespace platform_channel {

namespace cursor {

struct CursorPosition {
  double x = 0;
  double y = 0;
};

VELMO_EXPORT CursorPosition
GetCursorPosition(const framework::ViewContext& view_context);  // 0, 0 when the host doesn't tell

}  // namespace cursor

}  // namespace platform_channel
