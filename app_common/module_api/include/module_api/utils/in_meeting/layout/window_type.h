#pragma once

#include <cstdint>

#include "framework/model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Types that describe the meeting's windows and their layouts. Client modules also use values without an enumerator.

namespace velmo::InMeetingWindow {

enum WindowType : int32_t { kWindowTypeMain = 0, kWindowTypeSecondary = 1 };

enum LayoutType : int32_t {
  kLayoutTypeList = 0,
  kLayoutTypePresenter = 1,  // One big view with a gallery of small ones.
  kLayoutTypeGrid = 2,
  kLayoutTypeCustom = 3,
  kLayoutTypeHybrid = 4,
  kLayoutTypeSecondPresenter = 6,
  kLayoutTypeUnset = 7,
};

// What the big view shows.
enum LayoutMode : int32_t {
  kModeDefault = 0,
  kModeSelf = 1,
  kModeVoiceActivate = 2,
  kModeShare = 3,
};

struct LayoutInfo {
  LayoutType type = kLayoutTypeUnset;
  LayoutMode mode = kModeDefault;
  uint32_t sub_type = 0;  // The kind of small views in a presenter layout.
};

enum LayoutSetReason : int32_t {};

// Identifies the rule that orders a layout's user lists.
enum LayoutUserListRuleType : int32_t { kUserListRuleDefault = 0 };

}  // namespace velmo::InMeetingWindow

namespace velmo::InMeeting {

// The layouts that the user can choose from.
enum SwitchType : int32_t {
  kSwitchTypeList = 0,
  kSwitchTypeGrid = 1,
  kSwitchTypePresenter = 2,  // Values 3 to 7 are presenter layouts with other kinds of small views.
  kSwitchTypeSecondPresenter = 8,
  kSwitchTypeCustom = 9,
};

}  // namespace velmo::InMeeting

namespace velmo::PresenterLayout {

// The position of the gallery, or kGalleryPositionNone outside a presenter layout. A change between 0 and 1, or between
// 2 and 3, does not count as a change of position.
enum GalleryPositionType : int32_t { kGalleryPositionNone = -1 };

}  // namespace velmo::PresenterLayout

namespace velmo::MeetingDockWnd {

// Identifies a window that can be docked to the meeting window.
enum WndType : int32_t {};

}  // namespace velmo::MeetingDockWnd

// Main thread only.
namespace velmo_common::utils::inmeeting {

// These return the id of a window's model, and the model itself. An unknown window is treated as the main window.
// ModelForWindowType() returns null if the client lacks the model.
VELMO_EXPORT int ModelTypeForWindowType(velmo::InMeetingWindow::WindowType window);
VELMO_EXPORT framework::Model* ModelForWindowType(velmo::InMeetingWindow::WindowType window);

// Parses the map {layout_type, layout_mode, small_view_types} that a window's model returns. Missing keys count as 0.
VELMO_EXPORT velmo::InMeetingWindow::LayoutInfo ParseLayoutInfo(const Variant& layout);

}  // namespace velmo_common::utils::inmeeting
