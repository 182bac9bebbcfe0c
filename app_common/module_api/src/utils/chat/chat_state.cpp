// Reads the state of the meeting and of its chat.

#include <string>

#include "framework/models/chat.h"
#include "framework/models/dock_windows.h"
#include "framework/models/in_meeting.h"
#include "framework/models/in_meeting_chat.h"
#include "framework/models/webinar_chat_group.h"
#include "module_api/utils/chat/chat_utils.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/meeting/current_meeting.h"
#include "utils/chat/local_user.h"
#include "velmosdk/services.h"

namespace velmo {
namespace {

using velmo_common::utils::ReadModelAnswer;

constexpr int kChatWindow = 0;

}  // namespace

bool ChatUtils::IsSelfHost() { return chat::ReadSelfFlag("host"); }
bool ChatUtils::IsSelfCoHost() { return chat::ReadSelfFlag("co_host"); }
bool ChatUtils::IsWaitingRoom() { return velmo_common::utils::IsWaitingRoom(); }

// Both ids are written only on success, so after a false result the caller's strings are
// unchanged. ChatUtils::CallChatRecord() depends on this to send no ids when there is no meeting.
bool ChatUtils::GetMeetingInfo(std::string& meeting_id, std::string& media_room_id) {
  // The model and the service are tested first, so the identity is requested only when both are
  // present.
  if (!velmo_common::utils::HasModel(models::kInMeeting)) {
    VELMO_LOG(Trace) << "  room model is null.";
    return false;
  }
  if (!velmosdk::utils::service::GetMeetingService()) {
    VELMO_LOG(Trace) << "  meeting service is null. ";
    return false;
  }
  const auto identity = ReadModelAnswer<Variant>(models::in_meeting::kGetMeetingIdentity);
  // std::to_string() gives text for any number, so a missing id would look like a real one to a
  // caller that only tests for an empty string. It has to be caught here, while the type is still
  // known.
  if (!identity["meeting_id"].IsInteger()) {
    VELMO_LOG(Trace) << " meeting get meeting_id is not integer. ";
    return false;
  }
  meeting_id = std::to_string(identity.GetUint64("meeting_id"));
  // Comes from a second query, which is made only after the meeting id is known to be usable.
  media_room_id = std::to_string(ReadModelAnswer<Variant>(models::in_meeting::kGetRoomInfo).GetUint64("av_room_id"));
  return true;
}

MeetingDockWnd::WndState ChatUtils::GetChatWndDockState() {
  const auto window =
      ReadModelAnswer<Variant>(models::dock_windows::kGetWindowState, {}, VariantMap{{"wnd_type", kChatWindow}});
  // The number is cast without translation, so the states of the model and the values of WndState
  // have to stay in step.
  return static_cast<MeetingDockWnd::WndState>(window.GetInt32("state"));
}

unsigned int ChatUtils::GetUnReadMsgCount() {
  return ReadModelAnswer<Variant>(models::chat::kGetUnreadCount).AsUint32();
}

bool ChatUtils::GetMeetingNoticeIsRead() { return ReadModelAnswer<bool>(models::in_meeting_chat::kIsNoticeRead); }

std::string ChatUtils::GetGroupIDForWebinar() {
  return ReadModelAnswer<Variant>(models::webinar_chat_group::kGetGroupId).AsStr();
}

}  // namespace velmo
