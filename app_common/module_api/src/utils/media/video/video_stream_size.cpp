// The functions of VideoStreamManager that choose a stream's size.

#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/in_meeting/layout/in_meeting_window.h"
#include "module_api/utils/media/video/video_stream_manager.h"
#include "utils/media/video/stream_info_snapshot.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;

constexpr int32_t kWebClientInstance = 5;
constexpr int kDefaultMaxBigCount = 2;
constexpr int kDefaultMaxMiddleCount = 4;

// With the default limits, 1 or 2 users get big, 3 or 4 get middle, and 5 or more get small. If
// the middle size is switched off, 3 or 4 users get big instead. The big limit is tested first, so
// it wins if the configured ranges overlap.
videoStreamSizeType GridSize(int user_count) {
  if (user_count <= GetUIControlConfigInt("video", "max_big_video_count", kDefaultMaxBigCount)) {
    return kVideoStreamSizeBig;
  }
  if (user_count > GetUIControlConfigInt("video", "max_middle_video_count", kDefaultMaxMiddleCount)) {
    return kVideoStreamSizeSmall;
  }
  const bool middle = GetUIControlConfigBool("meeting", "enable_video_grid_middle", true);
  return middle ? kVideoStreamSizeMiddle : kVideoStreamSizeBig;
}

videoStreamSizeType LimitedSize(bool big_view) {
  const int limit = GetUIControlConfigInt("inmeeting", "video_stream_limit_frame_size_type", kVideoStreamSizeSmall);
  // The configured number is checked before it is cast to the enum, and anything out of range
  // means small.
  if (limit < kVideoStreamSizeBig || limit > kVideoStreamSizeReduced) return kVideoStreamSizeSmall;
  // The configured limit applies to the big view, and other streams get small. If the limit is the
  // reduced size, it applies to both.
  return big_view || limit == kVideoStreamSizeReduced ? static_cast<videoStreamSizeType>(limit) : kVideoStreamSizeSmall;
}

}  // namespace

void VideoStreamManager::SetStreamRule(VideoStream::VideoStreamRule rule) {
  if (rule != stream_rule_) VELMO_LOG(Trace) << "rule from " << stream_rule_ << " to " << rule;
  stream_rule_ = rule;
  // Runs even if the rule is unchanged, so that a new user count or big view also takes effect.
  MakeSureStreamSize();
}

void VideoStreamManager::SetForceStreamType(videoStreamSizeType size_type) {
  if (size_type == force_stream_type_) return;
  force_stream_type_ = size_type;
  MakeSureStreamSize();
}

void VideoStreamManager::UpdateVideoStreamRuleWithVideoMode(Video::VideoModeType mode) {
  // The three video modes have the same numbers as their rules.
  auto rule = static_cast<VideoStream::VideoStreamRule>(mode);
  if (rule < VideoStream::kRuleNone || rule > VideoStream::kRuleGrid) {
    VELMO_LOG(Error) << "need check param video_mode = " << mode;
    rule = VideoStream::kRuleNone;
  }
  VELMO_LOG(Trace) << "rule from " << stream_rule_ << " to " << rule;
  // Only stored here. Streams that are already requested keep their size until the next pull or
  // MakeSureStreamSize().
  stream_rule_ = rule;
}

// A forced size beats everything. After that a missing map, a stream without small sizes, or a web
// client while the switch is on each give big, and only then does the rule decide. For example, a
// stream of instance 5 that the rule makes small is still pulled big while
// `disable_web_small_size_stream_` is set.
videoStreamSizeType VideoStreamManager::GeneratekVideoStreamSizeType(const Variant* stream_info) {
  if (force_stream_type_ != kVideoStreamSizeUnset) return force_stream_type_;

  // The record is read first, because an override of GetUserCount() may run a query that invalidates it.
  const Variant& record = stream_info ? *stream_info : Variant::Null();
  const std::string stream_id = record.GetString("stream_id");
  const int32_t instance_id = record.GetInt32("instance_id");
  const bool supports_small_sizes = record.GetBoolean("support_small_video_stream", true);

  StreamInfoSnapshot snapshot;
  if (!snapshot.CheckValid()) return kVideoStreamSizeBig;
  const videoStreamSizeType size = SizeByRule(stream_id, static_cast<int>(GetUserCount()));
  // Read again for each choice, so a changed switch takes effect the next time a size is computed.
  CheckDisableWebSmallSizeStreamConfig();
  if (!supports_small_sizes) {
    VELMO_LOG(Trace) << "don't support small video stream, instace_id is " << instance_id;
    return kVideoStreamSizeBig;
  }
  return instance_id == kWebClientInstance && disable_web_small_size_stream_ ? kVideoStreamSizeBig : size;
}

videoStreamSizeType VideoStreamManager::SizeByRule(const std::string& stream_id, int user_count) const {
  switch (stream_rule_) {
    case VideoStream::kRuleBigView:
      return IsBigView(stream_id) ? kVideoStreamSizeBig : kVideoStreamSizeSmall;
    case VideoStream::kRuleGrid:
      return GridSize(user_count);
    case VideoStream::kRuleFrameSizeLimit:
      // A size set in `limit_rule_size_type_` replaces the configured limit, for the big view and
      // the others alike.
      return limit_rule_size_type_ != kVideoStreamSizeUnset ? limit_rule_size_type_ : LimitedSize(IsBigView(stream_id));
    case VideoStream::kRuleAllSmall:
      return kVideoStreamSizeSmall;
    default:
      return kVideoStreamSizeBig;
  }
}

void VideoStreamManager::CheckDisableWebSmallSizeStreamConfig() {
  disable_web_small_size_stream_ = GetUIControlConfigBool("meeting-ability", "disable_web_small_size_stream", false);
}

// Asks the window for its current big view, so the answer can change between calls.
bool VideoStreamManager::IsBigView(const std::string& stream_id) const {
  return inmeetingwindow::GetBigViewForWindow(window_type_).GetString("stream_id") == stream_id;
}

}  // namespace velmo
