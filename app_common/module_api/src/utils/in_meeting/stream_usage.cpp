/*
 * Reports stream counts, sharing and the high usage state by asking the in-meeting models at the
 * moment of the call. The stream limit state is the same as the high usage state, and its tip
 * comes from the server configuration, with a localized text as the fallback.
 */
#include "module_api/utils/in_meeting/stream_usage.h"

#include <cstdint>

#include "framework/models/in_meeting.h"
#include "framework/models/in_meeting_video.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"

namespace velmo_common::utils::inmeeting {
namespace {

constexpr uint32_t kHighUsage = 1;
constexpr int kStreamLimitTips = 0xD13B7FB1_id;

}  // namespace

StreamCountInfo GetStreamCountInfo() {
  return StreamCountInfo(ReadModelMap(models::in_meeting_video::kGetStreamCounts));
}

bool IsUserSharing() {
  const StreamCountInfo counts = GetStreamCountInfo();
  // Received screen streams count as well, so the user's own sharing is not required.
  return counts.up_screen_stream_count > 0 || counts.down_screen_stream_count > 0 || IsWebSharing();
}

bool IsInHighUsageState() { return ReadModelAnswer<uint32_t>(models::in_meeting::kGetUsageState) == kHighUsage; }
bool IsInStreamLimitState() { return IsInHighUsageState(); }

std::string GetStreamLimitTips() {
  return web::GetUIControlConfigString("inmeeting", "video_stream_limit_tips", GetLocalizedString(kStreamLimitTips));
}

}  // namespace velmo_common::utils::inmeeting
