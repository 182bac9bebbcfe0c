#pragma once

#include <cstdint>

#include "framework/model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// The windows in which a meeting is shown, and their layouts. The client's modules send these numbers, and others that
// have no name here: they are passed on as they are.

namespace velmo::InMeetingWindow {

enum WindowType : int32_t { kWindowTypeMain = 0, kWindowTypeSecondary = 1 };

enum LayoutType : int32_t {
  kLayoutTypeList = 0,
  kLayoutTypePresenter = 1,  // one big view with a gallery of small ones
  kLayoutTypeGrid = 2,
  kLayoutTypeCustom = 3,
  kLayoutTypeHybrid = 4,
  kLayoutTypeSecondPresenter = 6,
  kLayoutTypeUnset = 7,
};

enum LayoutMode : int32_t {  // what the big view shows
  kModeDefault = 0,
  kModeSelf = 1,
  kModeVoiceActivate = 2,
  kModeShare = 3,
};

struct LayoutInfo {
  LayoutType type = kLayoutTypeUnset;
  LayoutMode mode = kModeDefault;
  uint32_t sub_type = 0;  // of a presenter layout: its kind of small views
};

enum LayoutSetReason : int32_t {};
enum LayoutUserListRuleType : int32_t { kUserListRuleDefault = 0 };  // by which rule its user lists are ordered

}  // namespace velmo::InMeetingWindow

namespace velmo::InMeeting {
enum SwitchType : int32_t {  // the layouts that the user may choose from
  kSwitchTypeList = 0,
  kSwitchTypeGrid = 1,
  kSwitchTypePresenter = 2,  // up to 7: the same with other small views
  kSwitchTypeSecondPresenter = 8,
  kSwitchTypeCustom = 9,
};
}

namespace velmo::PresenterLayout {
// Where the gallery is. A change between 0 and 1, or between 2 and 3, counts as none.
enum GalleryPositionType : int32_t { kGalleryPositionNone = -1 };  // none: no presenter layout
}  // namespace velmo::PresenterLayout

namespace velmo::MeetingDockWnd {
enum WndType : int32_t {};  // a window that can be docked to the meeting's
}

// Main looper.
namespace velmo_common::utils::inmeeting {

// The model that serves a window; for an unknown window the main window's. The pointer is null when the client has
// none.
VELMO_EXPORT int ModelTypeForWindowType(velmo::InMeetingWindow::WindowType window);
VELMO_EXPORT framework::Model* ModelForWindowType(velmo::InMeetingWindow::WindowType window);

// From {layout_type, layout_mode, small_view_types}, as the window's model answers it. What is missing is 0.
VELMO_EXPORT velmo::InMeetingWindow::LayoutInfo ParseLayoutInfo(const Variant& layout);

}  // namespace velmo_common::utils::inmeeting
