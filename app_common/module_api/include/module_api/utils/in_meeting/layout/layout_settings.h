#pragma once

#include <string>

#include "framework/model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/in_meeting/layout/window_type.h"
#include "velmosdk/client_types.h"
#include "velmosdk/types.h"

// Reads and writes the settings of the meeting's grid, presenter and custom layouts. A reader returns false or 0 if its
// model is missing. Main thread only.
namespace velmo_common::utils::layout {

VELMO_EXPORT int GetGridMaxCount();
VELMO_EXPORT int GalleryPositionType();

// Returns the style that corresponds to the gallery's position.
VELMO_EXPORT velmosdk::PresenterLayoutStyle GetPresenterLayoutCurrentStyle();

// Returns whether the meeting has a custom layout.
VELMO_EXPORT bool GetIsCustomLayout();

// Returns whether the stored custom layout `layout_id` has its "apply_client" flag set.
VELMO_EXPORT bool IsCustomLayoutOnlyMRAWorking(const std::string& layout_id);

// ---- The presenter layout in full screen ----

VELMO_EXPORT unsigned int GetPresenterLayoutIdWhenFullscreen();
VELMO_EXPORT void SetPresenterLayoutIdWhenFullscreen(unsigned int layout_id);
VELMO_EXPORT bool IsPresenterFloatWhenFullscreen();
VELMO_EXPORT bool GetPresenterIsOnlyShowSpeakingChecked();

// Always returns true.
VELMO_EXPORT bool SetPresenterIsOnlyShowSpeakingChecked(bool checked);

// ---- Records of the presenter layout ----

// These return the id of the model that stores a presenter layout's state (its "record"), such as the size of its
// lists. For gallery positions 2 and 3, `list` selects the model; otherwise `window` does. Unknown values select the
// main window's model.
VELMO_EXPORT int ModelTypeForPresenterLayoutRecordWithType(velmo::InMeetingWindow::WindowType window,
                                                           velmo::PresenterLayout::GalleryPositionType position,
                                                           velmo::PresenterVideoList::Type list);
VELMO_EXPORT int ModelTypeForPresenterLayoutRecord(velmo::InMeetingWindow::WindowType window);

// These return that model, or null if it is missing.
VELMO_EXPORT framework::Model* ModelForPresenterLayoutRecordWithType(
    velmo::InMeetingWindow::WindowType window, velmo::PresenterLayout::GalleryPositionType position,
    velmo::PresenterVideoList::Type list);
VELMO_EXPORT framework::Model* ModelForPresenterLayoutRecord(velmo::InMeetingWindow::WindowType window);

VELMO_EXPORT unsigned int GetPresenterHorizontalListWidth(velmo::InMeetingWindow::WindowType window);

// These write the model's value to `result`, and return false if it has none.
VELMO_EXPORT bool GetVerticalListWidthMoreThanPresenterViewWidthHalf(velmo::InMeetingWindow::WindowType window,
                                                                     Variant* result);
VELMO_EXPORT bool GetBigViewCacheOnPresenter(velmo::InMeetingWindow::WindowType window, Variant* result);

}  // namespace velmo_common::utils::layout
