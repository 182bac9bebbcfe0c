#pragma once

#include <utility>

#include "framework/models/video_streams.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo {

// Asks the stream model to degrade or to recover the given streams.
inline void SendQualityChange(bool degrade, VariantArray stream_ids) {
  velmo_common::utils::CallModel(models::video_streams::kChangeQuality,
                                 VariantMap{{degrade ? "degrade_streams" : "recover_streams", std::move(stream_ids)}});
}

}  // namespace velmo
