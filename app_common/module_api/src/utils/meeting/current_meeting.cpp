#include "module_api/utils/meeting/current_meeting.h"

#include "framework/models/in_meeting.h"
#include "framework/models/join_conditions.h"
#include "framework/models/meeting_mode.h"
#include "framework/models/pre_meeting.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/identity/account_facts.h"
#include "util/crypto.h"
#include "utils/web/log_values.h"
#include "velmosdk/meeting_service.h"
#include "velmosdk/services.h"

namespace velmo_common::utils {

namespace {

constexpr int kNoType = -1;
constexpr int kNoDocuments = 0;
constexpr int kNotInMeeting = 6005;  // A "result" value.
constexpr int kWaiting = 1;          // A waiting room state.
constexpr int kRecycled = 1;         // A "sub_reason_code" value.

int LogAndReturn(const char* reason, int def) {
  VELMO_LOG(Trace) << reason;
  return def;
}

std::string GetFromItem(const char* field) {
  return AskModelMap(models::in_meeting::kGetCurrentMeeting)["meeting_item"].GetString(field);
}

}  // namespace

Variant GetCurrentMeetingItem() {
  Variant meeting(VariantType::kMap);
  if (CallModel(models::in_meeting::kGetCurrentMeeting, Variant::Null(), &meeting)) return meeting.Get("meeting_item");
  VELMO_LOG(Notice) << "get current meeting item failed, please ensure that you are in a meeting";
  return Variant(VariantType::kMap);
}

std::string GetCurrentMeetingCode() {
  const auto* service = velmosdk::utils::service::GetMeetingService();
  return service ? service->GetMeetingCode() : std::string();
}

unsigned int GetCurrentMeetingCodeMask() {
  const auto meeting = AskModelMap(models::in_meeting::kGetCurrentMeeting);
  return meeting["meeting_item"].GetUint32("bit_mask_meeting_info_mask_flag");
}

bool GetMeetingId(uint64_t& id) {
  const auto meeting = AskModel<Variant>(models::in_meeting::kGetMeetingIdentity);
  if (!meeting.Has("meeting_id")) return false;
  id = meeting.GetUint64("meeting_id");
  return true;
}

uint64_t GetMeetingIdOrZero(bool log_when_absent) {
  uint64_t id = 0;
  if (!GetMeetingId(id) && log_when_absent) VELMO_LOG(Error) << "not in meeting";
  return id;
}

bool GetStrMeetingId(std::string& id) {
  uint64_t number = 0;
  if (!GetMeetingId(number)) return false;
  id = std::to_string(number);
  return true;
}

bool breakoutroom::GetCurrentMeetingId(uint64_t& id) { return GetMeetingId(id); }
std::string GetMsMeetingId() { return GetFromItem("ms_meeting_id"); }
std::string GetSubMeetingId() { return GetFromItem("current_period_id"); }

int GetCurrentMeetingType() {
  Variant meeting;
  if (!CallModel(models::in_meeting::kGetCurrentMeeting, Variant::Null(), &meeting)) {
    return LogAndReturn("get meeting info failed", kNoType);
  }
  if (!meeting.IsMap()) return LogAndReturn("illegal meeting_info cache, not in meeting", kNoType);
  if (meeting.GetInteger("result") != 0) return LogAndReturn("not in meeting", kNoType);
  const Variant& item = meeting.Get("meeting_item");
  if (!item.Has("media_set_type")) return LogAndReturn("meeting item has no media_set_type", kNoType);
  return item.GetInt32("media_set_type");
}

velmo::InMeeting::MeetingMode GetMeetingMode() {
  return static_cast<velmo::InMeeting::MeetingMode>(ReadModelAnswer<unsigned>(models::meeting_mode::kGetMode));
}

bool IsInSameMeeting(const std::string& meeting_code) {
  const auto meeting = AskModelMap(models::in_meeting::kIsInMeeting);
  return meeting.Has("meeting_code") && meeting.GetString("meeting_code") == meeting_code;
}

bool IsInSameMeeting(const Variant* meeting_item) {
  return meeting_item && IsInSameMeeting(meeting_item->GetString("meeting_code"));
}

bool IsInInternalMeeting() {
  return CallModel(models::in_meeting::kIsInMeeting) && CallModel(models::in_meeting::kIsInternalMeeting);
}

bool IsMeetingAnonymous() {
  const auto meeting = AskModelMap(models::in_meeting::kGetCurrentMeeting);
  if (!meeting.Has("meeting_item")) VELMO_LOG(Warning) << "meeting_item is null or cleaned";
  return meeting["meeting_item"].GetBoolean("is_anonymous");
}

bool IsMeetingOpenIppbx() {
  const auto meeting = AskModelMap(models::in_meeting::kGetCurrentMeeting);
  return meeting.GetInt32("result", kNotInMeeting) == 0 && meeting["meeting_item"].GetBoolean("is_open_ippbx");
}

bool IsMeetingRemarkSwitchOn() { return CallModel(models::pre_meeting::kIsMeetingRemarkOn); }
bool IsMeetingViewShown() { return CallModel(models::in_meeting::kIsMeetingViewShown); }
bool IsWaitingRoom() { return AskModel<int>(models::in_meeting::kGetWaitingRoomState) == kWaiting; }

bool IsJoinFromScheme() {
  const std::string source = ReadModelMap(models::in_meeting::kGetJoinSource).GetString("rs");
  VELMO_LOG(Trace) << "report_source = " << source;
  return source.empty();
}

bool IsMeetingDissolveByRecycle(const std::string& custom_data) {
  if (custom_data.empty()) {
    VELMO_LOG(Notice) << "custom_data empty";
    return false;
  }
  const Variant data = Variant::FromJsonStr(util::crypto::Decode64(custom_data));
  if (data.IsNull()) VELMO_LOG(Error) << "custom_data json error";
  return data.GetInteger("sub_reason_code") == kRecycled;
}

bool EnableMeetingSettingAbility(const std::string& key, bool def) {
  const int state = GetInMeetingAbilityState(key, 0);
  return state == 0 ? def : state == 1;
}

uint64_t GetMeetingAbilityState(const std::string& key, int def) {
  Variant abilities(VariantType::kMap);
  if (CallModel(models::in_meeting::kGetAbilities, Variant(VariantType::kMap), &abilities)) {
    return GetMeetingAbility(&abilities.Get("ability_map"), key, def);
  }
  VELMO_LOG(Trace) << "get ability failed";
  return def;
}

uint64_t GetMeetingAbility(const Variant* ability_map, const std::string& key, int def) {
  if (!ability_map || !ability_map->IsMap()) {
    VELMO_LOG(Error) << "illegal meeting ability!";
    return def;
  }
  const Variant& ability = ability_map->Get(key);
  if (ability.IsMap()) return ability.GetInt32("ability_state");
  VELMO_LOG(Warning) << "key: " << key << " not exit for : " << web::WithoutSecrets(*ability_map).ToString();
  return def;
}

int GetDocAbilityAtMeetingItem(const Variant& meeting_item) {
  const std::string text = meeting_item.GetString("meeting_setting_json");
  if (text.empty()) return LogAndReturn("meeting_setting_json is null", kNoDocuments);
  const Variant settings = Variant::FromJsonStr(text);
  if (!settings.Has("meeting-ability")) {
    return LogAndReturn("meeting_setting_json have not meeting-ability", kNoDocuments);
  }
  const Variant& abilities = settings["meeting-ability"];
  if (!abilities.IsMap()) return LogAndReturn("meeting_ability not a map", kNoDocuments);
  const int documents = abilities.GetInt32("co-ability-docs", kNoDocuments);
  VELMO_LOG(Trace) << "meeting item doc ability :" << documents;
  return documents;
}

bool GetAbilityMeetingInvitedMemberOnlyEnable() {
  return !account::IsEducateAccount() && GetUIControlConfigInt("meeting-ability", "only_invite_members", 2) == 1;
}

bool GetJoinLimitSettingItemVisiable() {
  return ReadModelMap(models::join_conditions::kGetLimitSettingStyle).GetBoolean("is_new_style");
}

unsigned int GetFrequencyPushCacheTime() {
  return GetUIControlConfigInt("meeting", "frequency_cache_push_timing", 500);
}

}  // namespace velmo_common::utils
