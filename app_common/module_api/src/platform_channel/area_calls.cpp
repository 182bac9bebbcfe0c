#include "module_api/platform_channel/area_calls.h"

#include "module_api/platform_channel/method_call.h"

namespace platform_channel {

cursor::CursorPosition cursor::GetCursorPosition(const framework::ViewContext& view_context) {
  const auto position = InvokeSync(view_context, "cursor.position", framework::Variant()).result;
  return {position.GetDouble("x"), position.GetDouble("y")};
}

}  // namespace platform_channel
