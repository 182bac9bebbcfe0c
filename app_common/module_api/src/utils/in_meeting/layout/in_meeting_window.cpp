#include "module_api/utils/in_meeting/layout/in_meeting_window.h"

#include "framework/models/main_window.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo_common::utils::inmeeting {

namespace main_window = models::main_window;  // the other windows' models have the same functions
using namespace velmo::InMeetingWindow;

LayoutInfo GetLayoutInfo(WindowType window) {
  Variant layout;
  const int model = ModelTypeForWindowType(window);
  if (!CallModelByNumber(model, main_window::kGetLayoutInfo, Variant::Null(), &layout)) return {};
  return ParseLayoutInfo(layout);
}

LayoutType GetLayoutType(WindowType window) {
  return static_cast<LayoutType>(AskModelByNumber<int>(ModelTypeForWindowType(window), main_window::kGetLayoutType));
}

}  // namespace velmo_common::utils::inmeeting
