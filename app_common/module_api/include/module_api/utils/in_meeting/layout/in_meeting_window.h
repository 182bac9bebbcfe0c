#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/in_meeting/layout/window_type.h"
#include "module_api/utils/media/video/video_stream_manager.h"

// Reads and changes what the meeting's main and secondary windows show. If a window's model is missing, readers return
// false, 0 or null, and setters do nothing. Main thread only.
//
// Here, a view is the content of a window's big or small video area: a map with "stream_id" and, if it shows a user,
// "user_id" and optionally "self".
namespace velmo_common::utils::inmeetingwindow {

VELMO_EXPORT Variant GetBigViewForWindow(velmo::InMeetingWindow::WindowType window);
VELMO_EXPORT Variant GetSmallViewForWindow(velmo::InMeetingWindow::WindowType window);
VELMO_EXPORT void SetBigViewForWindow(Variant* view, velmo::InMeetingWindow::WindowType window);
VELMO_EXPORT void SetSmallViewForWindow(Variant* view, velmo::InMeetingWindow::WindowType window);
VELMO_EXPORT bool IsSecondaryWindowActive();

}  // namespace velmo_common::utils::inmeetingwindow

namespace velmo_common::utils::inmeeting {

// ---- Views ----

VELMO_EXPORT velmo::VideoStreamManager::StreamType GetBigViewStreamType(velmo::InMeetingWindow::WindowType window);
VELMO_EXPORT velmo::VideoStreamManager::StreamType GetSmallViewStreamType(velmo::InMeetingWindow::WindowType window);
VELMO_EXPORT bool BigViewIsScreen(velmo::InMeetingWindow::WindowType window);
VELMO_EXPORT bool SmallViewIsScreen(velmo::InMeetingWindow::WindowType window);
VELMO_EXPORT bool IsBigViewLocked(velmo::InMeetingWindow::WindowType window);
VELMO_EXPORT bool IsBigViewSelf(velmo::InMeetingWindow::WindowType window);

// Returns whether together mode is on and the main window's big view shows its stream.
VELMO_EXPORT bool IsBigViewTogetherMode();

// ---- Windows ----

VELMO_EXPORT bool IsFullScreen(velmo::InMeetingWindow::WindowType window);
VELMO_EXPORT bool GetImmersiveMode(velmo::InMeetingWindow::WindowType window);

// Sets the mode directly. To ask the in-meeting module for the change instead, see window_requests.h.
VELMO_EXPORT void SetImmersiveMode(velmo::InMeetingWindow::WindowType window, bool on);

// Returns whether the main window is visible.
VELMO_EXPORT bool GetInMeetingWndVisible();

VELMO_EXPORT bool IsMultiScreenEnabled();
VELMO_EXPORT bool IsSecondaryWindowExist();

// ---- Layouts ----

// Returns a layout of type kLayoutTypeUnset on failure.
VELMO_EXPORT velmo::InMeetingWindow::LayoutInfo GetLayoutInfo(velmo::InMeetingWindow::WindowType window);

VELMO_EXPORT velmo::InMeetingWindow::LayoutMode GetLayoutMode(velmo::InMeetingWindow::WindowType window);

// These return kLayoutTypeList on failure.
VELMO_EXPORT velmo::InMeetingWindow::LayoutType GetLayoutType(velmo::InMeetingWindow::WindowType window);
VELMO_EXPORT velmo::InMeetingWindow::LayoutType GetMainWindowLayoutType();
VELMO_EXPORT velmo::InMeetingWindow::LayoutType GetSecondaryWindowLayoutType();

// Returns whether any existing window uses the custom layout.
VELMO_EXPORT bool IsCustomLayoutType();

VELMO_EXPORT bool IsCustomLayoutTypeForMainWindow();
VELMO_EXPORT bool IsCustomLayoutTypeForSecondaryWindow();

// Returns false if the window refuses the layout.
VELMO_EXPORT bool SetLayoutType(velmo::InMeetingWindow::WindowType window, velmo::InMeetingWindow::LayoutType type,
                                velmo::InMeetingWindow::LayoutSetReason reason);

}  // namespace velmo_common::utils::inmeeting
