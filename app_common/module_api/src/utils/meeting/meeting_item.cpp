#include "module_api/utils/meeting/meeting_item.h"

#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/meeting/meeting_texts.h"
#include "utils/meeting/meeting_item_parts.h"
#include "utils/web/log_values.h"

namespace velmo_common::utils {
namespace {

using Info = velmosdk::MeetingItemInfo;

constexpr int kDefaultSubject = 0x6DE822BB_id;  // "{nickname}" is replaced with the creator's name.
constexpr int32_t kAvatarType = 1, kFlaggedAvatarType = 2;

VariantMap MakeMainMeetingInfo(const Info& info) {
  VariantMap members = {
      {"main_meeting_id", info.main_meeting_id},
      {"time_zone_id", info.time_zone_id},
      {"location", info.location},
      {"creator_nickname", info.creator_nickname},
      {"creator_avatar_url", info.creator_avatar_url},
      {"creator_account_type", info.creator_account_type},
      {"member_limit", info.member_limit},
      {"role_type", info.role_type},
      {"describe", info.describe},
  };
  if (!info.pmi_code.empty() && info.subject.empty()) {
    members["subject"] = FormatString(kDefaultSubject).Arg("nickname", info.creator_nickname).Str();
  }
  if (info.creator_nickname.empty()) analytics::LogEvent("empty_creator_name");
  return members;
}

VariantMap MakePstnInfo(const Info& info) {
  return {
      {"meeting_pstn_phone", info.meeting_pstn_phone},
      {"meeting_pstn_code", info.meeting_pstn_code},
      {"meeting_pstn_member_id", info.meeting_pstn_member_id},
      {"meeting_pstn_password", info.meeting_pstn_password},
  };
}

VariantMap MakeJoinOptions(const Info& info) {
  VariantMap members = {
      {"need_auth", info.need_auth},
      {"is_join_with_other_instance", info.is_join_with_other_instance},
      {"multi_join_info",
       VariantMap{
           {"support_multi_join", info.support_multi_join},
           {"enable_select_multi", info.enable_select_multi},
           {"disable_reason", info.disable_reason},
           {"joined_instances", info.joined_instances},
       }},
      {"is_allow_call_in", info.is_allow_call_in},
      {"is_open_ippbx", info.is_open_ippbx},
      {"call_in_message", info.call_in_message},
      {"mute_on_join", info.mute_on_join},
      {"auto_mute_member", info.auto_mute_member},
      {"screenshot_state", info.screenshot_state},
      {"meeting_lock", info.meeting_lock},
      {"join_rejected_type", info.join_rejected_type},
      {"allow_join_user_type", info.allow_join_user_type},
      {"join_meeting_tip", info.join_meeting_tip},
      {"meeting_code_type", info.meeting_code_type},
      {"allow_auto_enter_waiting_room_switch", info.auto_in_waiting_room == kSwitchedOn},
      {"cooperation_config_entrance", info.cooperation_config_entrance},
      {"allow_enter_before_host_switch", info.allow_in_before_host == kSwitchedOn},
      {"is_show_enterprise_limit_item", info.is_show_enterprise_limit_item},
      {"meeting_screen_share_type", info.meeting_screen_share_type},
      {"custom_buffer", info.custom_buffer},
      {"meeting_sponsor_name", info.meeting_sponsor_name},
      {"webinar_activity_switch", info.webinar_activity_switch},
      {"support_collect", info.support_collect},
      {"relation", info.relation},
      {"security_verify_type", info.security_verify_type},
      {"district", info.district},
  };
  if (!info.capacity_card_id.empty()) members["capacity_card_id"] = info.capacity_card_id;
  if (info.big_room_expired_time != 0) members["big_room_expired_time"] = info.big_room_expired_time;
  return members;
}

VariantMap MakeInvitee(const velmosdk::MeetingPersonInfo& person) {
  VariantMap members = MakePerson(person);
  members["avatar_type"] = person.avatar_flag != 0 ? kFlaggedAvatarType : kAvatarType;
  return members;
}

VariantMap MakeInviteLists(const Info& info) {
  return {
      {"invite_list", MakeArray(info.invite_list, MakeInvitee)},
      {"appointed_host_list", MakeArray(info.appointed_host_list, MakePerson)},
      {"invite_list_type", info.invite_list_type},
      {"invite_list_len", info.invite_list_len},
      {"invite_list_result", info.invite_list_result},
      {"last_ring_state", info.last_ring_state},
      {"invite_id", info.invite_id},
      {"host_key", info.host_key},
      {"invitee_action", info.invitee_action},
      {"teamly_selected_ticket", info.teamly_selected_ticket},
      {"teamly_chat_id", info.teamly_chat_id},
      {"teamly_selected_count", info.teamly_selected_count},
  };
}

VariantMap MakeMeetingRoom(const velmosdk::MeetingRoomInfo& room) {
  return {
      {"meeting_room_name", room.meeting_room_name},
      {"roomora_host_id", room.roomora_host_id},
      {"meeting_room_id", room.meeting_room_id},
      {"meeting_room_status", room.meeting_room_status},
      {"area_id", room.area_id},
      {"building_id", room.building_id},
  };
}

VariantMap MakeThirdMeetingRoom(const velmosdk::ThirdMeetingRoomInfo& room) {
  return {
      {"meeting_room_name", room.meeting_room_name},
      {"meeting_room_id", room.meeting_room_id},
      {"meeting_room_status", room.meeting_room_status},
  };
}

VariantMap MakeMeetingRoomInfo(const Info& info) {
  VariantMap members = MakeRoomAccessText(info.room_access).AsMap();
  members["meeting_room_info_list"] = MakeArray(info.meeting_room_info_list, MakeMeetingRoom);
  members["third_meeting_room_info_list"] = MakeArray(info.third_meeting_room_info_list, MakeThirdMeetingRoom);
  members["is_schedule_it_meeting"] = info.is_schedule_it_meeting;
  members["it_meeting_room_info_list"] = MakeArray(info.it_meeting_room_info_list, MakeItMeetingRoom);
  return members;
}

VariantMap MakeWatermarkInfo(const Info& info) {
  return {
      {"watermark", info.watermark},
      {"watermark_type", info.watermark_type},
      {"watermark_transparency", info.watermark_transparency},
      {"is_virtual_background_preview", info.is_virtual_background_preview},
      {"is_virtual_background_preview_show", info.is_virtual_background_preview_show},
      {"virtual_preview_picture_address", info.virtual_preview_picture_address},
      {"bit_mask_info_hiden", info.bit_mask_info_hiden},
      {"watermark_info", VariantMap{{"is_allow_modify_watermark_type", info.is_allow_modify_watermark_type}}},
      {"is_bokeh_background", info.is_bokeh_background},
  };
}

VariantMap MakeDocsInfo(const Info& info) {
  return {
      {"docs_count", info.docs_count},
      {"docs_num", info.docs_count},
      {"upload_permission", info.upload_permission},
      {"docs_info",
       VariantMap{
           {"show_add_docs_entry", info.show_add_docs_entry},
           {"doc_title", info.doc_title},
           {"creator_nick_name", info.doc_creator_nick_name},
           {"creator_app_uid", info.doc_creator_app_uid},
           {"creator_app_id", info.doc_creator_app_id},
           {"doc_id", info.doc_id},
           {"doc_type", info.doc_type},
           {"doc_update_time", info.doc_update_time},
       }},
  };
}

VariantMap MakeLiveRecord(const velmosdk::MeetingLiveRecord& record) {
  return {
      {"file_id", record.file_id},   {"start_time", record.start_time},
      {"end_time", record.end_time}, {"video_url_short", record.video_url_short},
      {"subject", record.subject},   {"file_state", record.file_state},
  };
}

VariantMap MakeLiveInfo(const Info& info) {
  VariantMap members = {
      {"meeting_live_enable", info.meeting_live_enable},
      {"enable_live_before_meeting", info.enable_live_before_meeting},
      {"meeting_live_url", info.meeting_live_url},
      {"custom_live_title", info.custom_live_title},
      {"custom_live_url", info.custom_live_url},
      {"roomora_account_type", info.roomora_account_type},
      {"should_show_live_url", false},
  };
  if (!info.live_record_list.empty()) members["live_record_list"] = MakeArray(info.live_record_list, MakeLiveRecord);
  return members;
}

VariantMap MakePeriod(const velmosdk::MeetingPeriod& period) {
  VariantMap members = {
      {"period_id", period.period_id},
      {"status", period.status},
      {"start_time", period.start_time},
      {"end_time", period.end_time},
  };
  if (period.has_time_zone_offset) members["time_zone_offset"] = period.time_zone_offset;
  return members;
}

VariantMap MakeRecurringRuleAndPeriods(const Info& info) {
  if (info.meeting_type != velmosdk::kMeetingTypeRecurring) return {};
  VariantMap rule = MakeRecurringRule(info.recurring_rule);
  rule["until_date"] = info.recurring_rule.until_date;
  return {
      {"current_period_id", info.current_period_id}, {"creator_time_zone", info.creator_time_zone},
      {"recurring_rule", std::move(rule)},           {"periods", MakeArray(info.periods, MakePeriod)},
      {"has_more_periods", info.has_more_periods},   {"remain_periods", info.remain_periods},
  };
}

VariantMap MakeInterpretationLanguage(const velmosdk::InterpretationLanguage& language) {
  return {{"identifier", language.identifier}, {"language", language.language}};
}

VariantMap MakeInterpretationMember(const velmosdk::InterpretationMember& member) {
  VariantMap members = {
      {"app_id", member.app_id},         {"instance_id", member.instance_id},
      {"user_type", member.user_type},   {"app_uid", member.app_uid},
      {"unique_id", member.unique_id},   {"av_user_id", member.av_user_id},
      {"phone_area", member.phone_area}, {"phone_no", member.phone_no},
      {"nickname", member.nickname},     {"current_language", MakeInterpretationLanguage(member.current_language)},
  };
  if (!member.language_list.empty()) {
    members["language_list"] = MakeArray(member.language_list, MakeInterpretationLanguage);
  }
  return members;
}

VariantMap MakeSimultaneousInterpretationInfo(const Info& info) {
  return {
      {"si_enable", info.si_enable},
      {"si_type", info.si_type},
      {"si_status", info.si_state},
      {"si_member_list", MakeArray(info.si_member_list, MakeInterpretationMember)},
  };
}

VariantMap MakeVoteInfo(const Info& info) {
  return {{"vote_info", VariantMap{
                            {"vote_count", info.vote_count},
                            {"finished_vote_count", info.finished_vote_count},
                            {"vote_url", info.vote_url},
                            {"show_vote", info.show_vote},
                            {"vote_batch_id", info.vote_batch_id},
                        }}};
}

VariantMap MakeEnrollData(const Info& info) {
  VariantMap members = {
      {"need_enroll", info.need_enroll},
      {"enroll_url", info.enroll_url},
      {"meeting_enroll_count", info.meeting_enroll_count},
      {"enroll_status", info.enroll_status},
      {"pay_meeting_type", info.pay_meeting_type},
  };
  if (info.enroll_status == 0) return members;
  members["enroll_data"] = VariantMap{
      {"order_id", info.order_id},
      {"order_price", info.order_price},
      {"order_status", info.order_status},
      {"product_price", info.product_price},
      {"remain_ticket", info.remain_ticket},
      {"max_enroll_count", info.max_enroll_count},
      {"sponsor", info.sponsor},
  };
  return members;
}

VariantMap MakeBreakoutRoomInfo(const Info& info) {
  return {{"breakout_room_info", VariantMap{
                                     {"breakout_room_status", info.breakout_room_status},
                                     {"show_breakout_room_entry", info.show_breakout_room_entry},
                                     {"breakout_room_num_limit", info.breakout_room_num_limit},
                                 }}};
}

VariantMap MakeScheduleSource(const Info& info) {
  const velmosdk::MeetingScheduleSource& source = info.schedule_source;
  return {
      {"schedule_source", MakeScheduleSourceMap(source)},
      {"schedule_source_item_id", source.item_id},
      {"schedule_source_user_id", source.user_id},
      {"sync_outlook", source.sync_outlook},
      {"schedule_source_type", source.type},
      {"create_from", info.create_from},
  };
}

VariantMap SetMeetingAbility(const Info& info) {
  if (info.meeting_ability.empty()) return {{"meeting_setting_json", info.meeting_setting_json}};
  Variant abilities;
  for (const velmosdk::MeetingAbilityInfo& ability : info.meeting_ability) {
    abilities.Set(ability.name,
                  VariantMap{{"ability_state", ability.ability_state}, {"tips_res_index", ability.tips_res_index}});
  }
  VELMO_LOG(Trace) << "meeting ability: " << web::WithoutSecrets(abilities).ToString();
  return {
      {"meeting_setting_json", info.meeting_setting_json},
      {"meeting_ability", std::move(abilities)},
      {"meeting_ability_json", info.meeting_ability_json},
  };
}

VariantMap MakeMultiDeviceJoin(const Info& info) {
  return {{"multi_device_join", MakeMultiDeviceJoinMap(info.multi_device_join)}};
}

VariantMap MakeFurtherSettings(const Info& info) {
  VariantMap members = {
      {"is_anonymous", info.is_anonymous},
      {"cloud_record_permission", info.cloud_record_permission},
      {"is_roomora_cloud_record_file_belong_personal", info.is_roomora_cloud_record_file_belong_personal},
      {"show_qa_entry", info.show_qa_entry},
      {"media_set_type", info.detail_media_set_type},
      {"auto_record_type", info.auto_record_type},
      {"member_or_host_auto_record_type", info.member_or_host_auto_record_type},
      {"hybrid_cloud_record_transfer_type", info.hybrid_cloud_record_transfer_type},
      {"meeting_admission_type", info.meeting_admission_type},
      {"is_allow_remote_control", info.is_allow_remote_control},
      {"preparation_state", info.preparation_state},
      {"ms_meeting_id", info.ms_meeting_id},
      {"open_app_count", info.open_app_count},
      {"consume_promotion_card", info.consume_promotion_card},
      {"cross_meeting_type", info.cross_meeting_type},
      {"purpose_type", info.purpose_type},
      {"allow_enterprise_intranet_only", info.allow_enterprise_intranet_only},
  };
  if (!info.activity.activity_id.empty()) members["activity_info"] = MakeActivityInfo(info.activity);
  return members;
}

VariantMap MakeConflictingMeeting(const velmosdk::ConflictingMeeting& meeting) {
  return {
      {"meeting_id", meeting.meeting_id},           {"meeting_code", meeting.meeting_code},
      {"meeting_subject", meeting.meeting_subject}, {"order_start_time", meeting.order_start_time},
      {"order_end_time", meeting.order_end_time},
  };
}

VariantMap MakeMeetingConflictInfo(const velmosdk::MeetingConflictInfo& conflict) {
  return {
      {"title", conflict.title},
      {"content", conflict.content},
      {"meeting_summary_title", conflict.meeting_summary_title},
      {"meeting_summary_more_text", conflict.meeting_summary_more_text},
      {"message_type", conflict.message_type},
      {"negative_text", conflict.negative_text},
      {"positive_text", conflict.positive_text},
      {"repeat_meetings_count", conflict.repeat_meetings_count},
      {"meeting_summary", MakeArray(conflict.meeting_summary, MakeConflictingMeeting)},
  };
}

// Sections are applied after the base fields and overwrite them. The default subject and "media_set_type" rely on this.
constexpr VariantMap (*kSections[])(const Info&) = {
    MakeMainMeetingInfo,
    MakePstnInfo,
    MakeJoinOptions,
    MakeInviteLists,
    MakeMeetingRoomInfo,
    MakeWatermarkInfo,
    MakeDocsInfo,
    MakeLiveInfo,
    MakeRecurringRuleAndPeriods,
    MakeSimultaneousInterpretationInfo,
    MakeVoteInfo,
    MakeEnrollData,
    MakeBreakoutRoomInfo,
    MakeScheduleSource,
    SetMeetingAbility,
    MakeMultiDeviceJoin,
    MakeAutoRememberPassword,
    MakeFurtherSettings,
};

}  // namespace

bool MakeMeetingItem(const velmosdk::MeetingItemInfo* info, Variant& item) {
  if (!info) return false;
  if (!info->conflict.meeting_summary.empty()) {
    item.Set("meeting_conflict_info", MakeMeetingConflictInfo(info->conflict));
    return false;
  }
  SetMembers(item, MakeMeetingItemBase(*info));
  for (auto make_section : kSections) SetMembers(item, make_section(*info));
  return true;
}

std::string MeetingItemForLog(const Variant& item, std::set<std::string> others) {
  others.insert({"password", "host_key", "meeting_pstn_password", "webinar_token", "teamly_selected_ticket"});
  return framework::VariantToStringWithout(web::WithoutSecrets(item), others);
}

}  // namespace velmo_common::utils
