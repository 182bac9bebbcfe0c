#include "module_api/utils/media/video/video_stream_manager.h"

#include <algorithm>

#include "framework/models/in_meeting_video.h"
#include "module_api/utils/foundation/model_call.h"
#include "velmosdk/media_engine.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;

constexpr int32_t kScreen = 2;    // the media engine's kind of a stream
constexpr int32_t kReceived = 2;  // and its direction

}  // namespace

bool VideoStreamManager::HasScreenStreamInUser() {
  const auto* engine = nuvap::av::GetMediaEngine();
  if (!engine) return false;
  const auto answer = AskModel<Variant>(models::in_meeting_video::kGetStreams);
  const auto& streams = answer["stream_info_map"].AsMap();
  return std::any_of(streams.begin(), streams.end(), [engine](const auto& stream) {
    const auto info = engine->GetStreamInfo(stream.first);
    return info.kind == kScreen && info.direction == kReceived;
  });
}

}  // namespace velmo
