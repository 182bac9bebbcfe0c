#include "module_api/utils/meeting/list_meeting_item.h"

#include "module_api/utils/foundation/log.h"
#include "module_api/utils/meeting/meeting_texts.h"
#include "module_api/utils/promotion/activity.h"
#include "utils/meeting/meeting_item_parts.h"

namespace velmo_common::utils {
namespace {

using velmosdk::HistoryMeetingScheduleInfo;
using velmosdk::MeetingListItemInfo;

VariantMap MakeInstance(const velmosdk::MeetingInstanceInfo& instance) {
  return {
      {"instance_id", instance.instance_id},
      {"instance_url_in_meeting", instance.instance_url_in_meeting},
      {"instance_desc_in_meeting", instance.instance_desc_in_meeting},
  };
}

VariantMap MakeJoinedDevice(const velmosdk::MultiJoinDevice& device) {
  return {{"instance_id", device.instance_id}, {"device_id", device.device_id}};
}

VariantMap MakeMultiJoinConfig(const MeetingListItemInfo& info) {
  return {
      {"show_entry", info.show_entry},
      {"enable_multi_join", info.enable_multi_join},
      {"enable_multi_join_reason", info.enable_multi_join_reason},
      {"enable_multi_join_sub_reason", info.enable_multi_join_sub_reason},
      {"pay_guide_type", info.pay_guide_type},
      {"instance_ids", MakeArray(info.joined_devices, MakeJoinedDevice)},
  };
}

VariantMap MakeListEntry(const MeetingListItemInfo& info) {
  return {
      {"data_source", info.data_source},
      {"role_type", info.role_type},
      {"enroll_status", info.enroll_status},
      {"schedule_source", MakeScheduleSourceMap(info.schedule_source)},
      {"last_ring_state", info.last_ring_state},
      {"last_ring_time", info.last_ring_time},
      {"invite_id", info.invite_id},
      {"host_key", info.host_key},
      {"pay_meeting_type", info.pay_meeting_type},
      {"security_verify_type", info.security_verify_type},
      {"relation", info.relation},
      {"creator_nickname", info.creator_nickname},
      {"bit_mask_info_hiden", info.bit_mask_info_hiden},
      {"current_period_id", info.current_period_id},
      {"in_meeting", info.in_meeting},
      {"is_not_my_meeting", info.is_not_my_meeting},
      {"instance_list", MakeArray(info.instance_list, MakeInstance)},
      {"multi_desc_in_meeting", info.multi_desc_in_meeting},
      {"pay_guide_show_type", info.pay_guide_show_type},
      {"is_schedule_it_meeting", info.is_schedule_it_meeting},
      {"it_meeting_room_info_list", MakeArray(info.it_meeting_room_info_list, MakeItMeetingRoom)},
      {"multi_join_config", MakeMultiJoinConfig(info)},
      {"invitee_action", info.invitee_action},
  };
}

VariantMap MakeListRecurringRule(const velmosdk::MeetingRecurringRule& rule) {
  VariantMap members = MakeRecurringRule(rule);
  members["version"] = rule.version;
  members["until_date"] = rule.until_date;
  return members;
}

enum MuteOnJoin : int32_t { kMute = 0, kDontMute = 1, kMuteByMemberCount = 2 };

uint64_t Duration(const HistoryMeetingScheduleInfo& info) {
  if (info.meeting_type != velmosdk::kMeetingTypeRecurring) return info.end_time - info.begin_time;
  return info.recurring_rule.first_end_time - info.recurring_rule.first_start_time;
}

VariantMap MakeHistoryScheduleBaseInfo(const HistoryMeetingScheduleInfo& info) {
  return {
      {"subject", info.subject},
      {"time_zone_id", info.time_zone_id},
      {"create_type", info.create_type},
      {"calendar_switch", info.calendar_switch},
      {"calendar_name", info.calendar_name},
      {"is_anonymous", info.is_anonymous},
      {"password", info.password},
      {"media_set_type", info.media_set_type},
      {"enable_internal_meeting", info.media_set_type == kInternalMeeting},
      {"location", info.location},
      {"meeting_type", info.meeting_type},
      {"begin_time", info.begin_time},
      {"end_time", info.end_time},
      {"duration", Duration(info)},
  };
}

VariantMap MakeHistoryRecurringRule(const HistoryMeetingScheduleInfo& info) {
  VariantMap rule = MakeRecurringRule(info.recurring_rule);
  rule["version"] = info.recurring_rule.version;
  return {{"recurring_rule", std::move(rule)}};
}

MuteOnJoin GetMuteOnJoin(const HistoryMeetingScheduleInfo& info) {
  if (info.auto_mute_by_member_count) return kMuteByMemberCount;
  return info.mute_on_join ? kMute : kDontMute;
}

VariantMap MakeHistoryMeetingSettings(const HistoryMeetingScheduleInfo& info) {
  return {
      {"allow_join_user_type", info.allow_join_user_type},
      {"watermark", info.watermark},
      {"watermark_type", info.watermark_type},
      {"host_key", info.host_key},
      {"cloud_record_transfer_type", info.cloud_record_transfer_type},
      {"auto_record_type", info.auto_record_type},
      {"allow_in_before_host", info.allow_in_before_host},
      {"allow_enter_before_host_switch", info.allow_in_before_host == kSwitchedOn},
      {"auto_in_waiting_room", info.auto_in_waiting_room},
      {"allow_auto_enter_waiting_room_switch", info.auto_in_waiting_room == kSwitchedOn},
      {"mute_on_join", GetMuteOnJoin(info)},
      {"auto_mute_by_member_count_switch", info.auto_mute_by_member_count},
      {"screenshot_state", info.screenshot_state},
      {"multi_device_join", MakeMultiDeviceJoinMap(info.multi_device_join)},
  };
}

VariantMap MakeHistoryInviteList(const HistoryMeetingScheduleInfo& info) {
  return {
      {"invite_person_has_invalid", info.invite_person_has_invalid},
      {"invite_list", MakeArray(info.invite_list, MakePerson)},
  };
}

VariantMap MakeHistoryAppointedHostList(const HistoryMeetingScheduleInfo& info) {
  return {
      {"host_has_invalid", info.host_has_invalid},
      {"appointed_host_list", MakeArray(info.appointed_host_list, MakePerson)},
  };
}

}  // namespace

bool MakeListMeetingItem(const MeetingListItemInfo* info, Variant& item) {
  if (!info) return false;
  SetMembers(item, MakeMeetingItemBase(*info));
  SetMembers(item, MakeListEntry(*info));
  SetMembers(item, MakeRoomAccessText(info->room_access).AsMap());
  if (info->recurring_rule.recurring_type != velmosdk::kRecurringTypeNone) {
    item.Set("recurring_rule", MakeListRecurringRule(info->recurring_rule));
  }
  if (!info->activity.activity_id.empty() && activity::IsMeetingListSupportActivityTag()) {
    item.Set("activity_info", MakeActivityInfo(info->activity));
  }
  MakeMeetingListItemDocsSummary(info, item);
  return true;
}

void MakeMeetingListItemDocsSummary(const MeetingListItemInfo* info, Variant& item) {
  if (!info || info->docs_num == 0) return;
  item.Set("docs_summary", VariantMap{
                               {"docs_num", info->docs_num},
                               {"docs_name", info->docs_name},
                               {"docs_upload_permission", info->docs_upload_permission},
                           });
}

bool MakeHistoryScheduleItem(const HistoryMeetingScheduleInfo* info, Variant& item) {
  if (!info) {
    VELMO_LOG(Warning) << "reschedule_meeting schedule_info null";
    return false;
  }
  for (auto make_section : {MakeHistoryScheduleBaseInfo, MakeHistoryRecurringRule, MakeHistoryMeetingSettings,
                            MakeHistoryInviteList, MakeHistoryAppointedHostList}) {
    SetMembers(item, make_section(*info));
  }
  return true;
}

}  // namespace velmo_common::utils
