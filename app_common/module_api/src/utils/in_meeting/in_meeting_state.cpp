/*
 * Answers questions about the current meeting: its phase, type and mode, the local user, sharing,
 * recording and feature switches. Apart from one cached switch and some constant answers, the
 * functions ask a model, the SDK or the server configuration each time, so two calls in a row can
 * differ. Some take the bool returned by CallModel as the answer, while others read the result
 * through AskModel or AskModelMap; exchanging the two changes where the answer comes from.
 */
#include "module_api/utils/in_meeting/in_meeting_state.h"

#include <algorithm>

#include "framework/models/cast.h"
#include "framework/models/custom_layout.h"
#include "framework/models/document_sharing.h"
#include "framework/models/hide_switches.h"
#include "framework/models/in_meeting.h"
#include "framework/models/meeting_mode.h"
#include "framework/models/members.h"
#include "framework/models/multi_screen_lock.h"
#include "framework/models/recording.h"
#include "framework/models/sharing.h"
#include "framework/models/sidebar_policy.h"
#include "framework/models/voice_enhancement.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/process_singleton.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/media/audio/audio_connect.h"
#include "module_api/utils/media/video/video_stream_manager.h"
#include "module_api/utils/members/member_state.h"
#include "util/crypto.h"
#include "utils/foundation/one_of.h"
#include "velmosdk/environment.h"
#include "velmosdk/meeting_service.h"
#include "velmosdk/services.h"
#include "velmosdk/types.h"

namespace velmo_common::utils::inmeeting {
namespace {

namespace in_meeting = models::in_meeting;
namespace sharing = models::sharing;

// All bits of -1 are set, so test for this value before applying a type mask such as
// kMeetingTypeCast.
constexpr int64_t kUnknownMeetingType = -1;
constexpr int64_t kCastRoom = 4;                       // A room mode.
constexpr int kCasting[] = {2, 3};                     // Cast states.
constexpr int kWebAppShare = 1;                        // A "type" of sub-window share.
constexpr int kSubWindows[] = {3, 4};                  // Values of "web_app_window_type".
constexpr int kRecordRunning = 2, kRecordInCloud = 1;  // Values of "record_state" and "record_type".

velmosdk::MeetingSelfInfo GetSelfInfo() {
  // The service may be absent, in which case callers get a default-constructed record.
  const auto* service = velmosdk::utils::service::GetMeetingService();
  return service ? service->GetSelfInfo() : velmosdk::MeetingSelfInfo();
}

}  // namespace

bool IsInMeeting(bool include_joining) {
  return CallModel(in_meeting::kIsInMeeting) || (include_joining && IsJoiningMeeting());
}

bool IsJoiningMeeting() {
  // Storing this answer first means that both calls are made every time, even if this one returns
  // true.
  const bool is_joining = CallModel(in_meeting::kIsJoining);
  return CallModel(in_meeting::kIsJoinPending) || is_joining;
}

bool IsInWaitingRoom() { return IsWaitingRoom(); }
bool IsMediaRoomJoined() { return CallModel(in_meeting::kIsMediaRoomJoined); }

bool IsCurrentMeeting(const std::string& meeting_id) {
  Variant meeting;
  // IDs are compared as decimal text, so "0123" does not match meeting 123. A failed call gives
  // false.
  return CallModel(in_meeting::kGetCurrentMeeting, Variant::Null(), &meeting) &&
         std::to_string(meeting["meeting_item"].GetUint64("meeting_id")) == meeting_id;
}

// ---- Meeting type and mode ----

int64_t GetCurrentMeetingType() {
  const auto meeting = AskModel<Variant>(in_meeting::kGetCurrentMeeting);
  const Variant& type = meeting["meeting_item"]["meeting_type"];
  // A missing or non-integer type gives -1 and so stays distinct from type 0.
  return type.IsInteger() ? type.AsInteger() : kUnknownMeetingType;
}

velmo::InMeeting::MeetingMode GetMeetingMode() {
  return static_cast<velmo::InMeeting::MeetingMode>(AskModel<int>(models::meeting_mode::kGetMode));
}

bool IsInScreenShareMode() { return GetMeetingMode() == velmo::InMeeting::kMeetingModeScreenShare; }

bool IsCastMeeting() {
  const auto meeting = AskModelMap(in_meeting::kGetMeetingInformation);
  // The type is tested as a bit mask, so other bits may be set as well. Without the cast bit, cast
  // state 2 or 3 still makes this a cast meeting.
  if (meeting["meeting_item"].GetInteger("meeting_type") & velmosdk::kMeetingTypeCast) return true;
  return IsOneOf(AskModel<int>(models::cast::kGetCastState), kCasting);
}

// Looks at the room mode alone, so it can differ from IsCastMeeting, which does not read that
// mode.
bool IsCastMeetingMode() { return AskModel<int64_t>(in_meeting::kGetRoomMode) == kCastRoom; }
// Forced audio mode does not count while the user is still joining.
bool IsAudioMode() { return IsInMeeting(/*include_joining=*/false) && member::IsForceAudioMode(); }
bool IsCustomLayoutMeeting() { return AskModel<bool>(models::custom_layout::kIsCustomLayoutMeeting); }

bool IsTogetherModeMeeting() {
  return AskModelMap(models::custom_layout::kGetTogetherMode).GetBoolean("is_together_mode");
}

// ---- The local user ----

bool IsAudioConnectModeNone() { return audio::GetAudioConnectMode() == velmosdk::kAudioConnectModeNone; }
bool IsSelfVideoOn() { return AskModel<Variant>(models::members::kGetSelf).GetBoolean("video"); }
bool IsSelfSubVideoOn() { return AskModel<Variant>(models::members::kGetSelf).GetBoolean("screen"); }
bool IsSelfDeviceWebShare() { return GetSelfInfo().web_share_on; }

bool IsMultipleDevicesJoinedInMeeting() {
  if (!IsInMeeting(/*include_joining=*/false)) return false;
  const auto self = GetSelfInfo();
  if (!self.valid) VELMO_LOG(Error) << "self_info is nil or wrong";
  // A list of one device gives false and a list of two gives true. An invalid record gives false
  // whatever it lists.
  return self.valid && self.devices.size() > 1;
}

bool IsAudioConnectedByOtherInstance() {
  if (!IsMultipleDevicesJoinedInMeeting()) return false;
  // GetSelfInfo returns a new record each time, so keep one list: begin() and end() from two calls
  // would belong to different containers.
  const auto devices = GetSelfInfo().devices;
  const int32_t own = velmosdk::utils::context::GetCurrentInstanceId();
  // With own ID 7, a connected device 7 does not count, but a connected device 9 does.
  return std::any_of(devices.begin(), devices.end(),
                     [own](const auto& device) { return device.audio_connected && device.instance_id != own; });
}

// ---- Hiding users ----

bool NeedHideNoVideoMeetingUser() { return CallModel(models::hide_switches::kHidesUsersWithoutVideo); }
bool NeedHideSelf() { return CallModel(models::hide_switches::kHidesSelf); }

// ---- Sharing ----

bool IsSharing() { return IsWebSharing() || IsScreenSharing(); }
bool IsScreenSharing() { return AskModel<bool>(sharing::kIsScreenSharing); }

bool IsScreenSharingBySelf() {
  // `is_self` alone is not enough, because the sharer record is also used for web sharing.
  return IsScreenSharing() && AskModelMap(models::members::kGetSharer).GetBoolean("is_self");
}

bool HasOtherScreenShareUser() { return velmo::VideoStreamManager::HasScreenStreamInUser(); }
bool IsSubVideoOnAdaptPreviewCast() { return HasOtherScreenShareUser(); }

bool IsWebSharing() { return IsWebSharingByOther() || IsWebSharingBySelf(); }
bool IsWebSharingBySelf() { return AskModel<bool>(sharing::kIsWebSharingBySelf); }

bool IsWebSharingByOther() {
  // The sharer may be the local user, so the flag counts as someone else's share only while the
  // local user's own web share is off.
  return AskModelMap(models::members::kGetSharer).GetBoolean("up_web_share_on") && !IsSelfDeviceWebShare();
}

bool IsWebSharingFolded() { return CallModel(models::document_sharing::kIsWebSharingFolded); }
bool IsSharingWhiteboard() { return CallModel(sharing::kIsSharingWhiteboard); }
bool IsWhiteboardSignal() { return AskModel<bool>(sharing::kIsWhiteboardSignal); }
bool IsKavrelDocSharing() { return AskModel<bool>(models::document_sharing::kIsKavrelDocSharing); }
bool IsTeamlyDocSharing() { return AskModel<bool>(models::document_sharing::kIsTeamlyDocSharing); }

bool IsSubwindowShare() {
  const auto share = AskModelMap(sharing::kGetSubWindowShare);
  // Both values have to match: type 1 with window type 3 gives true, but type 1 with window type 2
  // does not.
  return share.GetInt32("type") == kWebAppShare && IsOneOf(share.GetInt32("web_app_window_type"), kSubWindows);
}

bool IsSupportScreenCaptureSettings() { return AskModel<bool>(sharing::kSupportsCaptureSettings); }

bool IsSupportRoomoraP2PCastMode() {
  const bool p2p = GetUIControlConfigBool("meeting-ability", "p2p_screen_share_cast_ability", false);
  const bool capture_settings = IsSupportScreenCaptureSettings();
  VELMO_LOG(Trace) << "is support p2p: " << p2p << ", is_support_screen_capture_setting:" << capture_settings;
  return p2p && capture_settings;
}

// ---- Recording ----

bool IsCloudRecording() {
  const auto recording = AskModelMap(models::recording::kGetRecordInfo);
  return recording.GetInt32("record_state") == kRecordRunning && recording.GetInt32("record_type") == kRecordInCloud;
}

bool IsWebShareAndCloudRecording(const Variant& user) {
  // The user's flag comes first, so the recording model is not asked about users whose web share
  // is off.
  if (!user.GetBoolean("up_web_share_on") || !IsCloudRecording()) return false;
  VELMO_LOG(Trace) << "is_sharing_screen and cloud recording";
  return true;
}

bool IsWebShareLocalRecordEnable() {
  // This switch defaults to true, unlike the other switches read here, so a missing setting allows
  // local recording.
  return GetUIControlConfigBool("inmeeting", "kavrel_doc_local_record_enable", true);
}

// ---- Other queries ----

bool IsVideoUser(const Variant& user) { return user.IsMap() && member::IsPureVideoAvailable(user); }

bool GetSettingsModelSwitchState(velmo::MeetingSettings::MeetingSettingsCallFunc function) {
  return AskModel<bool>(function);
}

bool IsMultiScreenLockEnable() { return AskModel<bool>(models::multi_screen_lock::kIsEnabled); }
bool GetVocalEnhancementFeatureVisible() { return CallModel(models::voice_enhancement::kIsFeatureVisible); }

bool GetInmeetingTabUISwitch() {
  // The switch is read when this object is created and the member is const, so later changes to
  // the configuration do not alter the answer while the object lives.
  struct Cached {
    const bool is_on = GetUIControlConfigBool("inmeeting", "inmeeting_tab_switch", false);
  };
  const bool is_on = ProcessSingleton<Cached>::Get().is_on;
  VELMO_LOG(Trace) << "GetInmeetingTabUISwitch, inmeeting_tab_switch: " << is_on;
  return is_on;
}

bool SupportWideSidebarGraySwitch() { return CallModel(models::sidebar_policy::kSupportsWideSidebar); }

bool IsOpenAppInBlockListByAppId(const std::string& app_id) {
  return CallModel(models::sidebar_policy::kIsAppBlocked, app_id);
}

bool IsValidCustomerData(const char* data) {
  // Null is treated as empty text and gives false. Otherwise one decoded byte is enough for true,
  // as the content is not examined. The log gets the size, not the customer data.
  const std::string text = data ? util::crypto::Decode64(data) : "";
  VELMO_LOG(Trace) << "check customer data:" << text.size() << " bytes";
  return !text.empty();
}

// From here on, the functions return a constant false without asking a model, so branches that
// need a true answer from them are not taken.
bool IsAirplaySharing() { return false; }
bool IsInQuickAirplayMeeting() { return false; }
bool IsPreviewCastSharing() { return false; }
bool IsInQuickPstnMeeting() { return false; }
bool IsPhoneCalling() { return false; }
bool IsAudioInterrupted() { return false; }
bool IsSupportAudioInterruptAndResume() { return false; }
bool IsSupportShowOtherMemberAudioInterruptUI() { return false; }
bool ShouldRestartAudioWhenInterrupted() { return false; }
bool IsSpotlightVideoMode() { return false; }
bool IsThirdPartAppVisible() { return false; }
bool IsWebShareCloudRecordEnable() { return false; }

}  // namespace velmo_common::utils::inmeeting
