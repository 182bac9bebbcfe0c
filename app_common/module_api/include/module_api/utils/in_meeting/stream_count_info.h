#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils::inmeeting {

// The numbers of media streams in the meeting. "Up" streams are sent by this client, and "down" streams are received.
struct VELMO_EXPORT StreamCountInfo {
  StreamCountInfo() = default;

  // Reads a map whose keys are the field names below. Missing keys count as 0.
  explicit StreamCountInfo(const Variant& counts);

  int32_t up_video_stream_count = 0;
  int32_t down_video_stream_count = 0;
  int32_t up_screen_stream_count = 0;
  int32_t down_screen_stream_count = 0;

  int GetAllStreamCount() const;
  int GetVideoStreamCount() const;  // Excludes shared screens.
  bool IsEmpty() const;
  void Reset();

  // Writes the four counts into the map `counts` and keeps its other keys.
  void ToVariant(Variant& counts) const;

  // Formats the counts for the log.
  std::string Dump() const;
};

VELMO_EXPORT bool operator==(const StreamCountInfo& a, const StreamCountInfo& b);
VELMO_EXPORT bool operator!=(const StreamCountInfo& a, const StreamCountInfo& b);

}  // namespace velmo_common::utils::inmeeting
