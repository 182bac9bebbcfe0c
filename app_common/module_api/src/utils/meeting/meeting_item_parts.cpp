/*
 * Turns SDK meeting structs into key-value maps from which meeting items are put together. The
 * Make functions here keep no state: each takes one struct and returns a new map. SetMembers
 * merges such a map into an item, so when two maps share a key, the one merged last wins. Plain
 * fields are copied under fixed keys, while a few values, such as the shown meeting code, the
 * avatar name and the activity links, are worked out on the way.
 */
#include "utils/meeting/meeting_item_parts.h"

#include <utility>

#include "module_api/utils/meeting/meeting_code.h"
#include "module_api/utils/meeting/nickname_avatar.h"
#include "module_api/utils/web/derived_urls.h"

namespace velmo_common::utils {
namespace {

// The one setting value that MakeMultiDeviceJoinMap reports as allowed.
constexpr int32_t kMultiDeviceJoinAllowed = 1;

}  // namespace

// Keys of the item that are not in the map stay as they were.
void SetMembers(Variant& item, VariantMap members) {
  // The map was passed by value, so its values can be moved out without changing the caller's map
  // unless the caller moved it in.
  for (auto& [key, value] : members) item.Set(key, std::move(value));
}

// The personal code, when there is one, replaces the ordinary code under "meeting_code" and in the
// formatted code. With pmi_code "555" and meeting_code "777", both "pmi_code" and "meeting_code"
// hold "555", and "777" does not appear in the map.
VariantMap MakeMeetingItemBase(const velmosdk::MeetingBaseInfo& info) {
  // A personal meeting is identified by its personal code.
  const std::string& code = info.pmi_code.empty() ? info.meeting_code : info.pmi_code;
  // One mask drives the formatting of both the code and the link. The unformatted code and link go
  // into the map as well, so a reader that displays them must pick the formatted keys to respect
  // the mask.
  const uint32_t mask = info.bit_mask_meeting_info_mask_flag;
  return {
      {"pmi_code", info.pmi_code},
      {"meeting_type", info.meeting_type},
      {"meeting_type_flags", info.meeting_type_flags},
      {"meeting_id", info.meeting_id},
      {"meeting_code", code},
      {"formatted_meeting_code", FormatMeetingCode(code, mask)},
      {"subject", info.subject},
      {"begin_time", info.begin_time},
      {"end_time", info.end_time},
      {"last_modify_time", info.last_modify_time},
      {"password", info.password},
      {"state", info.state},
      {"create_type", info.create_type},
      {"host_uid", info.host_uid},
      {"host_appid", info.host_appid},
      {"host_unique_id", info.host_unique_id},
      {"creator_uid", info.creator_uid},
      {"creator_appid", info.creator_appid},
      {"creator_instance_id", info.creator_instance_id},
      {"meeting_url", info.meeting_url},
      {"meeting_url_oversea", info.meeting_url_oversea},
      {"bit_mask_meeting_info_mask_flag", mask},
      {"formatted_meeting_url", FormatMeetingUrl(info.meeting_url, mask)},
      {"customer_data", info.customer_data},
      {"webinar_token", info.webinar_token},
      {"media_set_type", info.media_set_type},
      {"meeting_feature_display_flags", info.meeting_feature_display_flags},
      {"remark", info.remark},
      {"remark_period_id", info.remark_period_id},
  };
}

// The avatar name comes from the English name and falls back to the local name only when the
// English one is empty.
VariantMap MakePerson(const velmosdk::MeetingPersonInfo& person) {
  return {
      {"app_id", person.app_id},
      {"app_uid", person.app_uid},
      {"english_name", person.english_name},
      {"local_name", person.local_name},
      {"tel_number", person.tel_number},
      {"phone_number", person.phone_number},
      {"email", person.email},
      {"department", person.department},
      {"avatar", person.avatar},
      {"avatar_name", GetNicknameAvatar(person.english_name.empty() ? person.local_name : person.english_name)},
  };
}

// Describes a room, with a nested map added only if a room id is bound to it.
VariantMap MakeItMeetingRoom(const velmosdk::ItMeetingRoomInfo& room) {
  VariantMap members = {
      {"meeting_room_name", room.meeting_room_name},
      {"uni_code", room.uni_code},
      {"start_time", room.start_time},
      {"end_time", room.end_time},
      {"meeting_room_status", room.meeting_room_status},
  };
  // Without a bound room the "meeting_room_info" key is left out altogether instead of holding an
  // empty map, so readers must test for its presence.
  if (room.bound_room_id.empty()) return members;
  // Name and status are repeated here, so a change to how either is filled must be made in both
  // places.
  members["meeting_room_info"] = VariantMap{
      {"meeting_room_id", room.bound_room_id},
      {"roomora_host_id", room.roomora_host_id},
      {"meeting_room_status", room.meeting_room_status},
      {"meeting_room_name", room.meeting_room_name},
  };
  return members;
}

// Numbers are stored with the types they have in the SDK struct, since nothing is cast here. A
// type change in that struct would therefore reach the readers of the map.
VariantMap MakeRecurringRule(const velmosdk::MeetingRecurringRule& rule) {
  return {
      {"recurring_type", rule.recurring_type},
      {"recurring_days", rule.recurring_days},
      {"recurring_step", rule.recurring_step},
      {"recurring_frequency", rule.recurring_frequency},
      {"recurring_month_type", rule.recurring_month_type},
      {"until_type", rule.until_type},
      {"until_times", rule.until_times},
      {"first_start_time", rule.first_start_time},
      {"first_end_time", rule.first_end_time},
  };
}

VariantMap MakeScheduleSourceMap(const velmosdk::MeetingScheduleSource& source) {
  return {
      {"type", source.type},
      {"item_id", source.item_id},
      {"user_id", source.user_id},
      {"sync_outlook", source.sync_outlook},
  };
}

// The setting is reduced to a yes or no: 1 gives true, and any other value, such as 0 or 2, gives
// false.
VariantMap MakeMultiDeviceJoinMap(const velmosdk::MultiDeviceJoinSetting& join) {
  return {
      {"set_by_user", join.set_by_user},
      {"allow", join.setting == kMultiDeviceJoinAllowed},
  };
}

// The three links are built by the same helper, each from its own path. The casts fix the two enum
// values at 64 bits, whatever type lies under the enums.
VariantMap MakeActivityInfo(const velmosdk::MeetingActivityInfo& activity) {
  return {
      {"activity_id", activity.activity_id},
      {"activity_name", activity.activity_name},
      {"start_time", activity.start_time},
      {"end_time", activity.end_time},
      {"sponsor_id", activity.sponsor_id},
      {"sponsor_name", activity.sponsor_name},
      {"lobby_url", activity::GetActivityEditUrl(activity.lobby_path)},
      {"invite_url", activity::GetActivityEditUrl(activity.invite_path)},
      {"edit_url", activity::GetActivityEditUrl(activity.edit_path)},
      {"user_role", static_cast<int64_t>(activity.user_role)},
      {"activity_type", static_cast<int64_t>(activity.activity_type)},
  };
}

}  // namespace velmo_common::utils
