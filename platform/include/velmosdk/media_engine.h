#pragma once

#include <cstdint>
#include <string>

// The audio and video engine. The rules in velmosdk/services.h apply.

namespace nuvap::av {

// Both fields are 0 for an unknown stream.
struct StreamInfo {
  int32_t kind = 0;       // 1 camera, 2 screen
  int32_t direction = 0;  // 1 sent by this client, 2 received
};

class IMediaEngine {
 public:
  virtual ~IMediaEngine() = default;
  virtual StreamInfo GetStreamInfo(const std::string& stream_id) const;
  virtual int StartSpeaker(const std::string& device_id, bool on);  // Returns 0 on success.
};

// May return null.
IMediaEngine* GetMediaEngine();

}  // namespace nuvap::av
