#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"

// Web apps that are open beside the meeting. Main looper.
namespace velmo::SidebarApp {
enum Position : uint32_t {  // an app's "support_position" holds several
  kPositionNone = 0,
  kPositionPopout = 1,  // a window of its own
  kPositionSidebar = 2,
  kPositionWideSidebar = 4,
  kPositionMeetingMainView = 16,
  kPositionPresenterBigView = 32,
  kPositionTabPopout = 64,  // a tab in the window of popped-out apps
};
}

namespace velmo_common::utils::sidebar {

VELMO_EXPORT velmo::SidebarApp::Position GetOpenedSidebarAppPositionByAppId(
    const std::string& open_app_id);  // none: it isn't open

}  // namespace velmo_common::utils::sidebar
