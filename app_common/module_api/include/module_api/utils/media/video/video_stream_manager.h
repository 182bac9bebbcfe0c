#pragma once

#include "module_api/export.h"

namespace velmo {

// The video streams of the meeting: cameras and shared screens. Main looper.
class VELMO_EXPORT VideoStreamManager {
 public:
  static bool HasScreenStreamInUser();  // another participant's screen arrives here
};

}  // namespace velmo
