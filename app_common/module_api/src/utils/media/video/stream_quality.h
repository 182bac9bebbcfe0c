#pragma once

#include <utility>

#include "framework/models/video_streams.h"
#include "module_api/utils/foundation/variant.h"
#include "utils/media/video/stream_info_snapshot.h"

namespace velmo {

// Asks the stream model to degrade or to recover the given streams.
inline void SendQualityChange(bool degrade, VariantArray stream_ids) {
  CallStreamModel(models::video_streams::kChangeQuality,
                  VariantMap{{degrade ? "degrade_streams" : "recover_streams", std::move(stream_ids)}});
}

}  // namespace velmo
