#pragma once

#include "module_api/export.h"
#include "module_api/utils/in_meeting/layout/window_type.h"

// What the windows of the running meeting show. Main looper.
namespace velmo_common::utils::inmeeting {

// Without an answer from the window's model the first is unset, and the second the list.
VELMO_EXPORT velmo::InMeetingWindow::LayoutInfo GetLayoutInfo(velmo::InMeetingWindow::WindowType window);
VELMO_EXPORT velmo::InMeetingWindow::LayoutType GetLayoutType(velmo::InMeetingWindow::WindowType window);

}  // namespace velmo_common::utils::inmeeting
