/*
 * Converts the four stream counters of a meeting to and from a Variant map, and sums, compares and
 * prints them. The loops run over one table that pairs a map key with a member, so reading,
 * writing, comparing and printing cover the same counters in the same order.
 */
#include "module_api/utils/in_meeting/stream_count_info.h"

namespace velmo_common::utils::inmeeting {
namespace {

struct Field {
  const char* key;
  int32_t StreamCountInfo::*count;
};
// A counter without a row here would be neither read nor compared. GetAllStreamCount() adds its
// members by name, so a new counter has to be considered there too.
constexpr Field kFields[] = {
    {"up_video_stream_count", &StreamCountInfo::up_video_stream_count},
    {"down_video_stream_count", &StreamCountInfo::down_video_stream_count},
    {"up_screen_stream_count", &StreamCountInfo::up_screen_stream_count},
    {"down_screen_stream_count", &StreamCountInfo::down_screen_stream_count},
};

}  // namespace

StreamCountInfo::StreamCountInfo(const Variant& counts) {
  for (const Field& field : kFields) this->*field.count = counts[field.key].AsInt32();
}

int StreamCountInfo::GetAllStreamCount() const {
  return GetVideoStreamCount() + up_screen_stream_count + down_screen_stream_count;
}
int StreamCountInfo::GetVideoStreamCount() const { return up_video_stream_count + down_video_stream_count; }

// Empty means that the counters in the table equal those of a default-constructed object.
bool StreamCountInfo::IsEmpty() const { return *this == StreamCountInfo(); }
void StreamCountInfo::Reset() { *this = StreamCountInfo(); }

void StreamCountInfo::ToVariant(Variant& counts) const {
  for (const Field& field : kFields) counts.Set(field.key, this->*field.count);
}

std::string StreamCountInfo::Dump() const {
  std::string text;
  for (const Field& field : kFields) {
    if (!text.empty()) text += ", ";
    text.append(field.key).append(" = ").append(std::to_string(this->*field.count));
  }
  return text;
}

bool operator==(const StreamCountInfo& a, const StreamCountInfo& b) {
  for (const Field& field : kFields) {
    if (a.*field.count != b.*field.count) return false;
  }
  return true;
}
bool operator!=(const StreamCountInfo& a, const StreamCountInfo& b) { return !(a == b); }

}  // namespace velmo_common::utils::inmeeting
