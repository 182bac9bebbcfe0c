#pragma once

#include <cstdint>
#include <string>

// velmosdk/services.h tells what holds here too.

namespace nuvap::av {

struct StreamInfo {       // both 0: the engine does not know the stream
  int32_t kind = 0;       // 1 camera, 2 screen
  int32_t direction = 0;  // 1 sent by this client, 2 received
};

// The stream registry and the audio device are operations of the engine itself.
class IMediaEngine {
 public:
  virtual ~IMediaEngine() = default;
  virtual StreamInfo GetStreamInfo(const std::string& stream_id) const;
  virtual int StartSpeaker(const std::string& device_id, bool on);  // 0 started
};

IMediaEngine* GetMediaEngine();  // may answer null

}  // namespace nuvap::av
