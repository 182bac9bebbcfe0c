#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/in_meeting/layout/window_type.h"
#include "velmosdk/client_types.h"

// Converts between the ways in which modules identify a layout: LayoutInfo, SwitchType, SingleDefaultLayoutType and
// LayoutId.

namespace velmo::InMeetingWindow {
// The grid is 3. The values 4 to 17 are two variants of each presenter layout.
enum SingleDefaultLayoutType : int32_t { kSingleDefaultLayoutTypeGrid = 3 };
}  // namespace velmo::InMeetingWindow

namespace velmo_common::utils::layout {

// These return kSwitchTypeList for a layout that the user cannot choose. `layout` may be null.
VELMO_EXPORT velmo::InMeeting::SwitchType GetLayoutSwitchType(const Variant* layout);
VELMO_EXPORT velmo::InMeeting::SwitchType GetLayoutSwitchType(velmo::InMeetingWindow::LayoutInfo layout);

// Sets the type of `layout`. For a presenter layout, also sets the sub type, and sets the mode according to whether
// anyone is sharing. An unknown `switch_type` keeps the type and sub type. Main thread only.
VELMO_EXPORT void GetLayoutInfoBySwitchType(velmo::InMeetingWindow::LayoutInfo& layout, unsigned int switch_type);

// `variant` selects the second variant of a presenter layout. A value without a counterpart converts to the first
// presenter layout if `variant` is set, and to the grid otherwise.
VELMO_EXPORT velmo::InMeetingWindow::SingleDefaultLayoutType SwitchTypeToSingleDefaultLayoutType(
    unsigned int switch_type, bool variant);
VELMO_EXPORT velmo::InMeeting::SwitchType SingleDefaultLayoutTypeToSwitchType(unsigned int default_type, bool variant);

// These return the layout id for a floating layout (1 to 6), a grid's tile count (9 or 25) or a gallery position (0 to
// 3), and -1 for any other value.
VELMO_EXPORT int ConvertFloatSubType(int sub_type);
VELMO_EXPORT int ConvertGridSubType(int sub_type);
VELMO_EXPORT int ConvertPresenterSubType(int sub_type);

VELMO_EXPORT bool IsPresenterLayoutByLayoutId(velmo::SwitchDefaultLayout::LayoutId id);

// Returns whether `user_id` identifies a side-bar app that is shown in place of a user.
VELMO_EXPORT bool IsSidebarAppUserIdOnPresenter(const std::string& user_id);

}  // namespace velmo_common::utils::layout

namespace velmo_common::utils::ipadlayout {

// Returns the name of a tablet layout mode, or an empty string if the mode is unknown.
VELMO_EXPORT std::string GetLayoutModeString(int mode);

}  // namespace velmo_common::utils::ipadlayout
