#pragma once

#include "framework/view_model.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/media/device_state.h"

namespace velmo_common::utils::video_exception {

// Writes the alert record for `state` into `result`.
void VideoDeviceStateToUIData(const video::VideoDeviceState& state, const framework::UIViewModel& view_model,
                              Variant& result);

}  // namespace velmo_common::utils::video_exception
