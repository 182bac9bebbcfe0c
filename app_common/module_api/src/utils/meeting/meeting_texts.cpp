#include "module_api/utils/meeting/meeting_texts.h"

#include <map>

#include "framework/models/members.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo_common::utils {
namespace {

constexpr int kNewHostForReason1 = 0x6922AC2A_id;
constexpr int kNewHostForReason2 = 0x072B4EE0_id;
constexpr int kHostRevoked = 0x82476E26_id;

constexpr uint64_t kWebinarFlag = 1;

constexpr int kRoomAccessHeading = 0x9042D58D_id;
constexpr int kRoomAccessLine = 0xD41D2C51_id;
constexpr int kRoomAccessCalendarHeading = 0x9D7A6D1A_id;
constexpr int kRoomAccessCalendarLine = 0x790BFADD_id;

constexpr int kBeijing = 0xDB9829AD_id;
constexpr int kHongKong = 0x5412A9CC_id;
constexpr int kGuangzhou = 0xF299B4D4_id;

std::string RoomAccessLines(const std::vector<velmosdk::RoomAccessEntry>& entries, int heading, int line) {
  std::string text = GetLocalizedString(heading);
  for (const auto& entry : entries) {
    text += FormatString(line)
                .Arg("mra_ip", entry.address)
                .Arg("mra_location", GetRoomAccessLocationText(entry.location))
                .Str();
  }
  return text;
}

constexpr char kRememberPassword[] = "auto_remember_password";
constexpr char kDisableText[] = "auto_remember_password_reason_disable_text";

unsigned int g_subject_font_size = 14;
unsigned int g_other_font_size = 12;

}  // namespace

std::string GetMeetingCreatorRealtimeNickName(const Variant* meeting_item) {
  const std::string uid = meeting_item->GetString("creator_uid");
  if (!uid.empty()) {
    const auto creator = AskModel<Variant>(models::members::kGetUserByAppUid, Variant(), VariantMap{{"app_uid", uid}});
    const std::string nickname = creator.GetString("nickname");
    if (!nickname.empty()) return nickname;
  }
  return meeting_item->GetString("creator_nickname");
}

std::string GetHostRevokeWording(const Variant* data) {
  const int reason = data->GetInt32("reason");
  if (reason != 1 && reason != 2) return {};
  const std::string nickname = data->GetString("new_host_nickname");
  if (nickname.empty()) return GetLocalizedString(kHostRevoked);
  return FormatString(reason == 1 ? kNewHostForReason1 : kNewHostForReason2).Arg("nickname", nickname).Str();
}

std::string GetMeetingDataReportTypeStr(uint64_t type_flags, velmosdk::kMeetingType meeting_type) {
  const bool is_recurring = meeting_type == velmosdk::kMeetingTypeRecurring;
  if (type_flags & kWebinarFlag) return is_recurring ? "webinar_recurring" : "webinar";
  switch (meeting_type) {
    case velmosdk::kMeetingTypeOneTime:
      return "one_time";
    case velmosdk::kMeetingTypeRecurring:
      return "recurring";
    case velmosdk::kMeetingTypePrivate:
      return "parlo_private";
    case velmosdk::kMeetingTypeCast:
      return "cast";
  }
  return "unknown";
}

std::string GetAutoRememberPasswordDisableToast(const Variant& meeting_item) {
  return meeting_item.GetBoolean("need_auth") ? meeting_item[kRememberPassword].GetString(kDisableText) : "";
}

void CleanAutoRememberPasswordDisableToast(Variant& meeting_item) {
  if (!meeting_item.Has(kRememberPassword)) return;
  meeting_item[kRememberPassword].Set(kDisableText, "");
  VELMO_LOG(Trace);
}

unsigned int GetMeetingListDefaultSubjectFontSize() { return g_subject_font_size; }
unsigned int GetMeetingListDefaultExceptSubjectOtherFontSize() { return g_other_font_size; }

void SetMeetingListFontSize(unsigned int subject_size, unsigned int other_size) {
  g_subject_font_size = subject_size;
  g_other_font_size = other_size;
}

Variant MakeRoomAccessText(const std::vector<velmosdk::RoomAccessEntry>& entries) {
  if (entries.empty()) return {};
  // A calendar entry spells its line feeds.
  return VariantMap{
      {"mra", RoomAccessLines(entries, kRoomAccessHeading, kRoomAccessLine) + "\n"},
      {"mra_ics", RoomAccessLines(entries, kRoomAccessCalendarHeading, kRoomAccessCalendarLine) + "\\n"},
  };
}

std::string GetRoomAccessLocationText(const std::string& code) {
  static const std::map<std::string, int> kLocations = {
      {"beijing", kBeijing}, {"hk", kHongKong}, {"guangzhou", kGuangzhou}};
  const auto location = kLocations.find(code);
  return location == kLocations.end() ? std::string() : GetLocalizedString(location->second);
}

}  // namespace velmo_common::utils
