/*
 * Answers what the user may do in a meeting and changes some of the settings behind it. Many
 * answers combine the user's role, the map of the settings model and server switches. Nothing is
 * cached here, so two calls can differ if a model or switch changes in between. The multi-device
 * functions decide which toast the waiting room and the meeting lock get. The larger functions at
 * the end export the member list, report a red packet change and parse the AI switches.
 */
#include "module_api/utils/in_meeting/meeting_settings.h"

#include <map>

#include "framework/models/account.h"
#include "framework/models/chat_policy.h"
#include "framework/models/in_meeting.h"
#include "framework/models/meeting_settings.h"
#include "framework/models/member_export.h"
#include "framework/models/members.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "module_api/utils/meeting/meeting_item.h"
#include "module_api/utils/meeting/meeting_role.h"
#include "module_api/utils/members/member_state.h"
#include "module_api/utils/members/webinar.h"
#include "module_api/utils/web/derived_urls.h"
#include "module_api/utils/web/url_parameters.h"
#include "util/crypto.h"
#include "util/time.h"
#include "utils/foundation/one_of.h"
#include "velmosdk/services.h"

namespace velmo_common::utils::meetingsettings {
namespace {

using velmo::PrivateChatAuthority::AllowChatPolicy;
using velmo::PrivateChatAuthority::AllowChatWaitingRoom;
using Toast = std::tuple<std::string, unsigned int>;

constexpr int kWaitingRoomOff = 0x5967147A_id;
constexpr int kWaitingRoomOn = 0x4E7B3B2B_id;
constexpr int kWaitingRoomOnForOneDevice = 0x2B0194AC_id;
constexpr int kUnlocked = 0xC9FC8BCF_id;
constexpr int kLocked = 0x8CFC328F_id;
constexpr int kLockedForOneDevice = 0x09F5300A_id;

// Bits of "feature_display_switches".
constexpr uint64_t kRenamingFeature = 1;
constexpr uint64_t kOpenVideoFeature = 2;

constexpr int kOrganizations[] = {1, 2};  // Values of "account_type".

// Asks the model again on each call, so a caller that needs several values from the same moment
// should keep the returned map.
Variant GetSettings() { return AskModel<Variant>(models::meeting_settings::kGetSettings); }

// The bits are tested one by one: a value of 3 has both features, and 2 has only the one for
// opening video.
bool HasFeature(uint64_t feature) { return GetSettings().GetUint64("feature_display_switches") & feature; }

bool IsSelfModerator() {
  // In a webinar the roles come from the webinar helpers, and member::IsSelfHostOrCoHost() is
  // asked only in other meetings.
  if (webinar::IsMeetingWebinar()) return webinar::SelfIsCoHost() || webinar::SelfIsHost();
  return member::IsSelfHostOrCoHost();
}

// With the ability switch off, only the creator qualifies, and only after joining is complete.
// With it on, the host and co-hosts qualify instead, and being the creator no longer counts.
bool HasWatermarkPermission() {
  if (!GetAbilityConfigItem("enable_watermark_type_ability", false)) {
    return inmeeting::IsInMeeting(/*include_joining=*/false) && IsMeetingCreator();
  }
  const auto self = AskModel<Variant>(models::members::kGetSelf);
  const bool is_host = self.GetBoolean("host");
  const bool is_co_host = self.GetBoolean("co_host");
  VELMO_LOG(Trace) << "is_main_host[" << is_host << "] is_co_host[" << is_co_host << "]";
  return is_host || is_co_host;
}

// If the change also turns off joining from several devices, the text is longer and so the toast stays longer.
Toast MakeSwitchedOnToast(int text, int text_for_one_device) {
  if (IsMultiDeviceJoinWillBeDisabledByLinkageSwitch()) return {GetLocalizedString(text_for_one_device), kLongToastMs};
  return {GetLocalizedString(text), kToastMs};
}

}  // namespace

// The order decides. Moderators may open video whatever the settings say, and webinar attendees
// who aren't panelists may not. For everyone else the setting counts only while the feature is on,
// so a feature that is off means no restriction.
bool IsAllowOpenVideo() {
  if (IsSelfModerator()) return true;
  if (webinar::IsMeetingWebinar() && !webinar::SelfIsPanelist()) return false;
  return !IsFeatureOpenVideoEnable() || GetSettings().GetBoolean("is_allow_open_video", true);
}

// Follows the same pattern as IsAllowOpenVideo(), but without the extra rule for webinar
// attendees. A missing setting allows renaming.
bool IsAllowRenaming() {
  return IsSelfModerator() || !IsFeatureRenamingEnable() || GetSettings().GetBoolean("is_allow_renaming", true);
}

// Either condition is enough: the webinar's host and co-hosts don't depend on the setting, and the
// others pass only while it is on.
bool CanOpenAppCooperationPermission() { return IsAllowShareOpenAppByRoleType() || IsOpenAppCooperationEnable(); }
bool IsAllowShareOpenAppByRoleType() { return webinar::SelfIsHost() || webinar::SelfIsCoHost(); }

bool IsFeatureOpenVideoEnable() { return HasFeature(kOpenVideoFeature); }
bool IsFeatureRenamingEnable() { return HasFeature(kRenamingFeature); }

bool IsFeatureWatermarkSettingEnable() {
  const bool is_permitted = HasWatermarkPermission();
  Variant account(VariantType::kMap);
  // Without an account type the answer is no, even if force_watermark_visible is set.
  if (!CallModel(models::account::kGetAccountType, Variant::Null(), &account)) return false;
  const int type = account.GetInt32("account_type");
  const bool is_forced = GetAbilityConfigItem("force_watermark_visible", false);
  VELMO_LOG(Trace) << "account_type:" << type << " force_watermark_visible:" << is_forced;
  // Permission is needed in both cases, as the force switch replaces only the check of the account
  // type. A permitted user passes with type 2, but with type 0 only if the switch is on.
  return is_permitted && (is_forced || IsOneOf(type, kOrganizations));
}

// Any number other than 0 means yes, and a missing key counts as 1. The same holds for
// IsOpenAppCooperationEnable().
bool IsOnlyHostStartCollaboration() { return GetSettings().GetInt32("only_host_start_collaboration", 1) != 0; }
bool IsOpenAppCooperationEnable() { return GetSettings().GetInt32("allow_open_app_collaboration", 1) != 0; }

bool IsAllowMultiDeviceJoin() { return GetSettings()["multi_device_join"].GetBoolean("allow"); }
bool IsAllowMultiDeviceJoinSetByUser() { return GetSettings()["multi_device_join"].GetBoolean("set_by_user"); }
void AllowMultiDeviceJoin(bool allow) { CallModel(models::meeting_settings::kSetAllowMultiDeviceJoin, allow); }
// Inverts what the model holds now, not what a control on the screen shows.
void ToggleAllowMultiDeviceJoinSetting() { AllowMultiDeviceJoin(!IsAllowMultiDeviceJoin()); }

// Tells whether a linked change, such as locking the meeting, will also turn off joining from
// several devices. A choice that the user made explicitly is left alone, and so is a webinar once
// the user is in it. Ask before the change takes effect, because the answer is no as soon as
// joining from several devices is off.
bool IsMultiDeviceJoinWillBeDisabledByLinkageSwitch() {
  if (inmeeting::IsInMeeting(/*include_joining=*/false) && webinar::IsMeetingWebinar()) return false;
  return IsAllowMultiDeviceJoin() && !IsAllowMultiDeviceJoinSetByUser() && IsMultiDeviceJoinLinkageSwitch();
}

AllowChatPolicy GetAllowChatPolicy() {
  // The number is cast without a conversion, so the values of the enum must match those that the
  // model uses.
  return static_cast<AllowChatPolicy>(ReadModelAnswer<unsigned>(models::chat_policy::kGetChatPolicy));
}

void SetAllowChatPolicy(AllowChatPolicy policy) { CallModel(models::chat_policy::kSetChatPolicy, policy); }

void SetWaitingRoomChatPolicy(AllowChatWaitingRoom policy) {
  CallModel(models::chat_policy::kSetWaitingRoomChatPolicy, policy);
}

// The value that CallModel() returns is itself the answer, with no result argument. The two
// toolbar functions below work the same way.
bool CanShareOpenAppForChatPolicy() { return CallModel(models::chat_policy::kCanShareOpenApp); }

bool GetShowToolbarAlwaysStatus(velmo::InMeetingWindow::WindowType window) {
  return CallModel(models::meeting_settings::kIsToolbarAlwaysShown, VariantMap{{"window_type", window}});
}

bool RequestShowToolbarAlwaysStatusChange(const std::string& reason) {
  return CallModel(models::meeting_settings::kRequestToolbarAlwaysChange, VariantMap{{"reason", reason}});
}

// Returns the text together with the time to show it. Only switching on can affect joining from
// several devices, so switching off takes its short text without a check.
// GetLockMeetingToastContent() follows the same rule.
Toast GetEnableWaitingRoomToastContent(bool enabled) {
  if (!enabled) return {GetLocalizedString(kWaitingRoomOff), kToastMs};
  return MakeSwitchedOnToast(kWaitingRoomOn, kWaitingRoomOnForOneDevice);
}

Toast GetLockMeetingToastContent(bool locked) {
  if (!locked) return {GetLocalizedString(kUnlocked), kToastMs};
  return MakeSwitchedOnToast(kLocked, kLockedForOneDevice);
}

// Returns an empty string if an id is missing, if the model gives no page or if the page has no
// URL, so callers must check the result before they open it.
std::string HandleExportMembers() {
  const auto meeting = AskModel<Variant>(models::in_meeting::kGetMeetingIdentity);
  // The request needs both values, so the export stops here before anything is reported or
  // requested.
  if (!meeting.Has("meeting_id") || !meeting.Has("meeting_code")) {
    VELMO_LOG(Error) << "meeting_id or meeting_code is null";
    return {};
  }
  const auto information = AskModel<Variant>(models::in_meeting::kGetMeetingInformation);
  const VariantMap request{
      {"period_id", information["meeting_item"].GetString("current_period_id")},
      {"meeting_id", std::to_string(meeting.GetUint64("meeting_id"))},
      {"meeting_code", meeting.GetString("meeting_code")},
  };
  // Logged before the page is requested, so the click counts even if no page comes back.
  analytics::LogEvent("meetingpage_memlist_null_more_downloadmemlist_click_null");
  const auto page = AskModel<Variant>(models::member_export::kCreateMembersPage, Variant(), request);
  if (page.IsNull()) return {};
  const std::string url = page.GetString("meeting_members_url");
  // The query is cut off for the log only; the returned address is built from the full URL.
  VELMO_LOG(Trace) << "meeting_members_url:" << web::WithoutQuery(url);
  if (url.empty()) return {};
  // The URL is encoded because it is built into another one, where a raw "&" or "?" would be taken
  // for part of the outer address.
  return web::Generate2ExternalBrowserUrlByTokenType(AskModel<std::string>(models::member_export::kGetBaseAddress),
                                                     util::crypto::RawUrlEncode(url), "W20");
}

// Only reports the change to analytics. It doesn't change the setting itself.
void HandleSendRedPacket(bool allowed) {
  Variant meeting;
  if (!CallModel(models::in_meeting::kGetCurrentMeeting, Variant::Null(), &meeting)) return;
  const Variant& item = meeting.Get("meeting_item");
  VELMO_LOG(Trace) << "meeting info " << MeetingItemForLog(item);
  std::map<std::string, std::string> properties{{"switch_state", allowed ? "0" : "1"}};
  // Values that the meeting lacks are left out of the event, so that no duration is counted from a
  // begin time of 0.
  if (item.Has("subject")) properties["meeting_subject"] = item.GetString("subject");
  if (item.Has("begin_time")) {
    // The subtraction is unsigned, and the cast restores the sign if the meeting begins in the
    // future: 100 - 160 becomes -60 rather than a huge number.
    const auto duration = static_cast<int64_t>(util::time::GetTimestamp() - item.GetUint64("begin_time"));
    properties["meeting_duration"] = std::to_string(duration);
  }
  analytics::LogEventWithProperties("click_member_management_set_allow_send_red_packets", std::move(properties));
}

bool IsAudioBkgMovieEnable() { return GetUIControlConfigBool("inmeeting", "audio_bkg_movie", false); }

bool IsAutoShowFloatWndWhenMeetingWndOcclusionSettingItemVisible() {
  return GetUIControlConfigBool("inmeeting", "enter_float_wnd_when_main_wnd_occlusion_switch", false);
}

bool IsChatPermissionControlReplyEmojiEnable() {
  return GetUIControlConfigBool("inmeeting", "chat_permission_control_reply_emoji_switch", true);
}

bool IsMultiDeviceJoinDisableMemberPayGuideVisible() {
  return GetUIControlConfigBool("inmeeting", "mdj_disable_member_pay_guide_visible", false);
}

bool IsMultiDeviceJoinDisablePayClickAlertSwitch() {
  // Read from the "pre-meeting" section, unlike the other multi-device switches, which are in
  // "inmeeting".
  return GetUIControlConfigBool("pre-meeting", "mdj_disable_pay_click_alert_switch", true);
}

bool IsMultiDeviceJoinLinkageSwitch() {
  // On by default. If the server turns it off, IsMultiDeviceJoinWillBeDisabledByLinkageSwitch() is
  // false for everyone and the toasts use their short texts.
  return GetUIControlConfigBool("inmeeting", "multi_device_join_linkage_switch", true);
}

bool IsMultiDeviceJoinSettingVisible() {
  return GetUIControlConfigBool("inmeeting", "multi_device_join_setting_visible", true);
}

// The switch is a number, and only 1 turns the feature on. The default of 2 therefore leaves it
// off.
bool IsVoiceStimulationUiEnable() { return GetUIControlConfigInt("inmeeting", "voice_stimulation_ui_switch", 2) == 1; }

// The flag tells whether there is a limit and the number tells which one. A limit of 3 gives
// {true, 3} and 0 gives {false, 0}, while an unknown 5 gives {true, 0}, which is still limited but
// has no known type.
std::tuple<bool, int> GetAllowJoinUserTypeFromAbility() {
  const int limit = GetUIControlConfigInt("meeting-ability", "meeting-member-type-limit", 0);
  return {limit != 0, limit == 2 || limit == 3 ? limit : 0};
}

// Parses the caller's text if there is one, and otherwise the value stored under "ai_switches". An
// empty string is still the caller's text, so only a null pointer leads to the stored value.
base::json::JsonValue GetAISwitchesConfigure(const char* configuration) {
  std::string text;
  if (configuration) {
    text = configuration;
  } else {
    auto* service = velmosdk::utils::service::GetConfigureService();
    // GetValue() returns 0 on success. Without a service or a value, the caller gets a default
    // JsonValue.
    if (!service || service->GetValue("ai_switches", text) != 0) {
      VELMO_LOG(Trace) << "ai get config failed:";
      return {};
    }
    VELMO_LOG(Trace) << "ai config local:" << text;
  }
  base::json::JsonValue switches;
  switches.ParseFromJson(text.data(), text.size());
  return switches;
}

// These three answers are fixed, so no setting or server switch can turn the features on.
bool IsMeetingNoticeEnable() { return false; }
bool IsPlayMicrophoneReminderAudioEnable() { return false; }
bool IsShareOpenAppEnable() { return false; }

}  // namespace velmo_common::utils::meetingsettings
