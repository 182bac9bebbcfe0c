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

VideoStreamManager::StreamType VideoStreamManager::GetStreamType(const std::string& stream_id) {
  const auto* engine = nuvap::av::GetMediaEngine();
  const int32_t kind = engine ? engine->GetStreamInfo(stream_id).kind : kStreamTypeNone;
  if (kind == kStreamTypeScreen || kind == kStreamTypeVideo) return static_cast<StreamType>(kind);
  const auto streams = ReadModelAnswer<Variant>(models::in_meeting_video::kGetStreams);
  return streams["stream_info_map"].Has(stream_id) ? kStreamTypeVideo : kStreamTypeNone;
}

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
