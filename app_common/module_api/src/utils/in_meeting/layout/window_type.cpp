/*
 * Picks the model that belongs to a meeting window and unpacks a layout from a Variant.
 */
#include "module_api/utils/in_meeting/layout/window_type.h"

#include "framework/models/ids.h"
#include "framework/module.h"
#include "module_api/utils/foundation/log.h"

namespace velmo_common::utils::inmeeting {

using namespace velmo::InMeetingWindow;

int ModelTypeForWindowType(WindowType window) {
  if (window == kWindowTypeSecondary) return models::kSecondaryWindow;
  // An unexpected type is only logged and then gets the main window's model, so the function
  // returns a model number for any input.
  if (window != kWindowTypeMain) VELMO_LOG(Error) << "should have a type in enum";
  return models::kMainWindow;
}

framework::Model* ModelForWindowType(WindowType window) {
  return framework::module::GetAppModuleModel(ModelTypeForWindowType(window));
}

LayoutInfo ParseLayoutInfo(const Variant& layout) {
  return {static_cast<LayoutType>(layout["layout_type"].AsInt32()),
          static_cast<LayoutMode>(layout["layout_mode"].AsInt32()), layout.GetUint32("small_view_types")};
}

}  // namespace velmo_common::utils::inmeeting
