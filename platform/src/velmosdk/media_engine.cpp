/*
 * Wraps the media engine's calls in OUTSIDE with a default StreamInfo or -1 as the result, and
 * names one engine held by platform_test::Own for GetMediaEngine().
 */
#include "velmosdk/media_engine.h"

#include "testing/outside.h"
#include "testing/process_wide.h"

namespace nuvap::av {

StreamInfo IMediaEngine::GetStreamInfo(const std::string& stream_id) const {
  return OUTSIDE(IMediaEngine::GetStreamInfo, StreamInfo(), stream_id);
}
int IMediaEngine::StartSpeaker(const std::string& device_id, bool on) {
  return OUTSIDE(IMediaEngine::StartSpeaker, -1, device_id, on);
}

IMediaEngine* GetMediaEngine() { return OUTSIDE(av::GetMediaEngine, platform_test::Own<IMediaEngine>()); }

}  // namespace nuvap::av
