#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/in_meeting/layout/window_type.h"

// Controls how video tiles are arranged: the size of the grid, the position of the presenter layout's gallery, and the
// seats of a custom layout. Main thread only.
namespace velmo_common::utils::inmeeting {

// Switches the grid to 25 tiles if `large` is not 0, and to 9 otherwise. If the default layout is one of these two
// grids, it is changed too. Always returns true.
VELMO_EXPORT bool SwitchTileLayout(int large);

// Returns whether `new_position` differs from the gallery's current position. Positions 0 and 1 count as the same, and
// so do 2 and 3. Returns false if the current position is unknown.
VELMO_EXPORT bool IsPresenterModeChanged(velmo::PresenterLayout::GalleryPositionType new_position);

// Sets `position` to the gallery's current position, or to kGalleryPositionNone if `type` is not the presenter layout.
// Leaves it unchanged if the position is unknown.
VELMO_EXPORT void UpdateCurrentPresenterPositionType(velmo::InMeetingWindow::LayoutType type,
                                                     velmo::PresenterLayout::GalleryPositionType& position);

// Returns the query of the page on which the host arranges seats, including the "?". Values are not URL-encoded.
VELMO_EXPORT std::string GetSwitchSeatsUrlParams(const std::string& from, const std::string& layout_id);

// Adds the web view parameters for that page to `params`. `base_url` must not have a query.
VELMO_EXPORT void GetCustomLayoutTogetherSwtichSeatsWebViewParam(Variant& params, const std::string& base_url,
                                                                 const std::string& from, const std::string& layout_id);

}  // namespace velmo_common::utils::inmeeting
