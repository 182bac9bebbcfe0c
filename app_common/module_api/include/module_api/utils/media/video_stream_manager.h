#pragma once

namespace velmo {

// The video streams of the meeting: cameras and shared screens. Main looper.
class VideoStreamManager {
 public:
  static bool HasScreenStreamInUser();  // another participant's screen arrives here
};

}  // namespace velmo
