#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils::inmeeting {

// How many media streams the meeting has: "up" are sent by this client, "down" received.
struct VELMO_EXPORT StreamCountInfo {
  StreamCountInfo() = default;
  explicit StreamCountInfo(const Variant& counts);  // a map with the names below as keys; missing: 0

  int32_t up_video_stream_count = 0;
  int32_t down_video_stream_count = 0;
  int32_t up_screen_stream_count = 0;
  int32_t down_screen_stream_count = 0;

  int GetAllStreamCount() const;
  int GetVideoStreamCount() const;  // without shared screens
  bool IsEmpty() const;
  void Reset();
  void ToVariant(Variant& counts) const;  // its other keys stay
  std::string Dump() const;               // for the log
};

VELMO_EXPORT bool operator==(const StreamCountInfo& a, const StreamCountInfo& b);
VELMO_EXPORT bool operator!=(const StreamCountInfo& a, const StreamCountInfo& b);

}  // namespace velmo_common::utils::inmeeting
