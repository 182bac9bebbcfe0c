#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"

namespace velmo {

// The video streams of the meeting: cameras and shared screens. Main looper.
class VELMO_EXPORT VideoStreamManager {
 public:
  enum StreamType : int32_t { kStreamTypeNone = 0, kStreamTypeVideo = 1, kStreamTypeScreen = 2 };

  // A stream that the meeting lists counts as video until the media engine knows it.
  static StreamType GetStreamType(const std::string& stream_id);

  static bool HasScreenStreamInUser();  // another participant's screen arrives here
};

}  // namespace velmo
