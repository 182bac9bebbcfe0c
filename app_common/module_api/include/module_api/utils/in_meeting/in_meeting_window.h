#pragma once

#include "module_api/utils/in_meeting/window_type.h"

// What the windows of the running meeting show. Main looper.
namespace velmo_common::utils::inmeeting {

// Without an answer from the window's model the first is unset, and the second the list.
velmo::InMeetingWindow::LayoutInfo GetLayoutInfo(velmo::InMeetingWindow::WindowType window);
velmo::InMeetingWindow::LayoutType GetLayoutType(velmo::InMeetingWindow::WindowType window);

}  // namespace velmo_common::utils::inmeeting
