#pragma once

#include <optional>

#include "framework/models/meeting_settings.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/in_meeting/layout/window_type.h"

// The position of the presenter layout's gallery of small views.
namespace velmo_common::utils::layout {

// In the first two positions, each window has one record of the layout's state. In the other two, each video list has a
// record of its own.
constexpr int kWindowGalleryPositions[] = {0, 1};
constexpr int kSideGalleryPositions[] = {2, 3};

// Returns nothing if the position is unknown.
inline std::optional<velmo::PresenterLayout::GalleryPositionType> QueryGalleryPosition() {
  const auto position = AskModel<Variant>(models::meeting_settings::kGetGalleryPositionType);
  if (position.IsNull()) return std::nullopt;
  return static_cast<velmo::PresenterLayout::GalleryPositionType>(position.AsInt32());
}

}  // namespace velmo_common::utils::layout
