#pragma once

#include "framework/models/ids.h"

// While the library resizes a stream, both sizes are enabled for a moment. Disabling one must not affect the other.
namespace models::video_streams {

enum Call : int {
  kPullStream = 1,        // {stream_id: string, size_type: int32 (1 to 4), enable: bool, from_type: int32 (only with
                          // enable true)}
  kChangeQuality = 4,     // {degrade_streams: array of string}, or {recover_streams: array of string}
  kGetPulledStreams = 6,  // -> {stream id: any}
};

constexpr Id ModelOf(Call) { return kVideoStreams; }

}  // namespace models::video_streams
