/*
 * Keeps the code, password line and hide setting of the current meeting and builds the window
 * title from them. Attaching resets these fields, subscribes to model events and, if a meeting is
 * already in progress, reads its identity. Later events reread what they concern and refresh the
 * title and, while a view is attached, the code and password display. GetMeetingCodeTitle picks
 * the wording: the code with or without password, or a title for the breakout room, webinar or
 * meeting when the code is hidden or empty.
 */
#include "module_api/viewmodel/in_meeting/meeting_info_base_view_model.h"

#include "framework/models/breakout_room.h"
#include "framework/models/in_meeting.h"
#include "framework/models/live_streaming.h"
#include "framework/models/main_window.h"
#include "framework/models/meeting_settings.h"
#include "module_api/utils/foundation/branding.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/in_meeting/breakout/breakout_room.h"
#include "module_api/utils/meeting/meeting_code.h"
#include "module_api/utils/meeting/meeting_type.h"
#include "module_api/utils/text/utf8_text.h"
#include "util/stringhelp.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;
using context::GetAppName;

constexpr int kCodeTitle = 0xE6D3B363_id;
constexpr int kCodeAndPasswordTitle = 0x38487B5C_id;
constexpr int kBreakoutRoomTitle = 0x31D3BD15_id;
constexpr int kWebinarTitle = 0x445CF173_id;
constexpr int kMeetingTitle = 0xFD592C86_id;
constexpr int kPasswordLine = 0x85524775_id;

constexpr unsigned int kRoomNameMaxLength = 32;
constexpr char kHideSetting[] = "hide_meeting_code_password";

// Defaults to true, so a settings answer without this key hides the code and password instead of
// showing them.
bool IsCodeHidden() {
  return ReadModelAnswer<Variant>(models::meeting_settings::kGetSettings).GetBoolean(kHideSetting, true);
}

bool IsLive() { return ReadModelAnswer<Variant>(models::live_streaming::kIsLive) == Variant(true); }

}  // namespace

void MeetingInfoBaseViewModel::OnViewAttached(const Variant* view_params) {
  using Self = MeetingInfoBaseViewModel;
  meeting_code_.clear();
  pmi_code_.clear();
  raw_meeting_code_.clear();
  meeting_password_.clear();
  is_live_ = false;
  // Hidden until ReadMeeting fetches the real setting, so a title built before then cannot show a
  // code.
  hide_meeting_code_password_ = true;
  WindowTypeBase::OnViewAttached(view_params);
  is_attached_ = true;
  meeting_info_events_.Subscribe({
      {models::live_streaming::kLiveStateChanged, Handler(this, &Self::OnEventUpdateLiveStateInfo)},
      {models::breakout_room::kStateChanged, Handler(this, &Self::OnEventBreakoutRoomStateUpdate)},
      {models::meeting_settings::kSettingsUpdated, Handler(this, &Self::OnMeetingSettingEventUpdate)},
      {models::in_meeting::kJoinCompleted, Handler(this, &Self::OnEventJoinComplete)},
      {models::in_meeting::kMovedToMeetingRoom, Handler(this, &Self::OnEventSelfMoveToMeetingRoom)},
  });
  room_name_max_length_ = kRoomNameMaxLength;
  // Events report only later changes; a view opened in the middle of a meeting would otherwise
  // stay without a code until the next one.
  if (CallModel(models::in_meeting::kIsInMeeting)) ReadMeeting();
}

void MeetingInfoBaseViewModel::OnViewDetached() {
  is_attached_ = false;
  meeting_info_events_.Drop();
  WindowTypeBase::OnViewDetached();
}

void MeetingInfoBaseViewModel::OnReconnectSuccess(const Variant*) { UpdateMeetingCodeTitle(); }
void MeetingInfoBaseViewModel::OnReconnectFailed(const Variant*) { UpdateMeetingCodeTitle(); }
void MeetingInfoBaseViewModel::OnReconnecting(const Variant*) { UpdateMeetingCodeTitleReconnecting(); }
void MeetingInfoBaseViewModel::OnNetworkBreakup(const Variant*) { UpdateMeetingCodeTitleReconnecting(); }
void MeetingInfoBaseViewModel::OnEventBreakoutRoomStateUpdate(const Variant*) { UpdateMeetingCodeTitle(); }

// Uses the payload only to see whether this setting is among the changes. The value itself is read
// again through IsCodeHidden, so the default for a missing key applies here too, and an unchanged
// value causes no refresh.
void MeetingInfoBaseViewModel::OnMeetingSettingEventUpdate(const Variant* changes) {
  if (!changes || !changes->Has(kHideSetting)) return;
  const bool hidden = IsCodeHidden();
  if (hidden == hide_meeting_code_password_) return;
  hide_meeting_code_password_ = hidden;
  UpdateCodeAndTitle();
}

void MeetingInfoBaseViewModel::OnEventUpdateLiveStateInfo(const Variant*) {
  is_live_ = IsLive();
  const auto identity = ReadModelAnswer<Variant>(models::in_meeting::kGetMeetingIdentity);
  // Without an identity map the last known codes stay, since ReadMeetingCodes would overwrite them
  // with whatever the lookups return.
  if (!identity.IsMap()) return;
  const std::string shown_code = meeting_code_;
  ReadMeetingCodes(identity);
  // Compares the formatted text, so a refresh also follows when a changed mask alters how the same
  // code is shown.
  if (meeting_code_ != shown_code) UpdateCodeAndTitle();
}

void MeetingInfoBaseViewModel::OnEventJoinComplete(const Variant* payload) {
  if (payload && payload->GetInt32("result") == 0) OnEventSelfMoveToMeetingRoom(nullptr);
}

void MeetingInfoBaseViewModel::OnEventSelfMoveToMeetingRoom(const Variant*) {
  ReadMeeting();
  UpdateCodeAndTitle();
}

void MeetingInfoBaseViewModel::UpdateCodeAndTitle() {
  UpdateMeetingCodeTitle();
  if (is_attached_) UpdateHidePasswordAndMeetingCode();
}

void MeetingInfoBaseViewModel::ReadMeeting() {
  const auto identity = ReadModelAnswer<Variant>(models::in_meeting::kGetMeetingIdentity);
  ReadMeetingCodes(identity);
  const std::string password = identity.GetString("password");
  // Holds the finished, localized password line, not the bare password. An empty password stays
  // empty, which GetMeetingCodeTitle relies on to choose the title without a password.
  meeting_password_ = password.empty() ? "" : FormatString(kPasswordLine).Arg("meeting_password", password).Str();
  is_live_ = IsLive();
  hide_meeting_code_password_ = IsCodeHidden();
}

void MeetingInfoBaseViewModel::ReadMeetingCodes(const Variant& identity) {
  pmi_code_ = identity.GetString("pmi_code");
  raw_meeting_code_ = identity.GetString("meeting_code");
  // A non-empty pmi_code wins: with pmi_code "111" and meeting_code "222" the text is made from
  // "111", while raw_meeting_code_ still holds "222".
  meeting_code_ = FormatMeetingCode(pmi_code_.empty() ? raw_meeting_code_ : pmi_code_,
                                    identity.GetUint32("bit_mask_meeting_info_mask_flag"));
}

std::string MeetingInfoBaseViewModel::GetMeetingCodeTitle() {
  std::string title;
  if (hide_meeting_code_password_ || meeting_code_.empty()) {
    title = GetHideMeetingCodeTitle();
  } else {
    title = FormatString(meeting_password_.empty() ? kCodeTitle : kCodeAndPasswordTitle)
                .Arg("app_name", GetAppName())
                .Arg("meeting_code", meeting_code_)
                .Arg("password", meeting_password_)
                .Str();
  }
  // The replacement runs on the finished title, so it covers each of the wordings above; an empty
  // name leaves the title alone.
  const auto name = ReadModelAnswer<std::string>(models::main_window::kGetReplacementAppName);
  return name.empty() ? title : util::stringhelp::ReplaceAll(title, GetAppName(), name);
}

std::string MeetingInfoBaseViewModel::GetHideMeetingCodeTitle() {
  const std::string room = breakoutroom::GetCurrentBreakoutRoomName();
  if (room.empty()) return GetHideMeetingCodeDefaultTitle();
  return FormatString(kBreakoutRoomTitle)
      .Arg("app_name", GetAppName())
      .Arg("room_name", EllipsizeString(room, room_name_max_length_, "..."))
      .Str();
}

std::string MeetingInfoBaseViewModel::GetHideMeetingCodeDefaultTitle() {
  return FormatString(webinar::IsMeetingWebinar() ? kWebinarTitle : kMeetingTitle).Arg("app_name", GetAppName()).Str();
}

}  // namespace velmo
