#pragma once

#include <cstdint>

#include "framework/models/sidebar_apps.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/sidebar/sidebar_apps.h"

// Internal access to the two side-bar app models, and the groups of positions that are treated alike.
namespace velmo_common::utils::sidebar {

constexpr uint32_t kPopoutPositions = velmo::SidebarApp::kPositionPopout | velmo::SidebarApp::kPositionTabPopout;
constexpr uint32_t kSidebarPositions = velmo::SidebarApp::kPositionSidebar | velmo::SidebarApp::kPositionWideSidebar;
constexpr uint32_t kOverVideoPositions =
    velmo::SidebarApp::kPositionMeetingMainView | velmo::SidebarApp::kPositionPresenterBigView;

// Returns whether `position` is exactly one of the positions in `group`.
constexpr bool IsPositionIn(uint32_t position, uint32_t group) {
  const bool single_bit = (position & (position - 1)) == 0;
  return single_bit && (position & group) != 0;
}

// Calls the model of the apps opened outside a meeting if `outside` is set, and otherwise that of the meeting's apps.
bool CallAppsModel(bool outside, models::sidebar_apps::Call function, const Variant& parameter,
                   Variant* result = nullptr);

// Returns the array of open apps, which is empty if the call fails.
Variant OpenedApps(bool outside = false);

// Returns the "position" of an entry or record, or kPositionNone if it has none.
velmo::SidebarApp::Position PositionOf(const Variant& app);

}  // namespace velmo_common::utils::sidebar
