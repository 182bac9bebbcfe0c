#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "velmosdk/types.h"

// The client's meeting records, which the library only reads. Times, and numbers without a comment, are forwarded
// without conversion.

namespace velmosdk {

// ---- Elements ----

// The event page that belongs to a meeting.
struct MeetingActivityInfo {
  std::string activity_id;  // Empty if the meeting has no activity.
  std::string activity_name;
  uint64_t start_time = 0, end_time = 0;
  uint64_t sponsor_id = 0;
  std::string sponsor_name;
  std::string lobby_path, invite_path, edit_path;  // Paths, not full URLs.
  int32_t user_role = 0, activity_type = 0;
};

// An invitee or an appointed host.
struct MeetingPersonInfo {
  std::string app_id, app_uid, english_name, local_name, tel_number, phone_number, email, department, avatar;

  // Set only for the invitees of a MeetingItemInfo. Non-zero means avatar type 2, and zero type 1.
  uint32_t avatar_flag = 0;
};

struct MeetingRoomInfo {
  std::string meeting_room_name, roomora_host_id, meeting_room_id;
  uint32_t meeting_room_status = 0;
  uint64_t area_id = 0, building_id = 0;
};

// A room of a third-party room system.
struct ThirdMeetingRoomInfo {
  std::string meeting_room_name, meeting_room_id;
  uint32_t meeting_room_status = 0;
};

struct ItMeetingRoomInfo {
  std::string meeting_room_name, uni_code;
  uint64_t start_time = 0, end_time = 0;
  uint32_t meeting_room_status = 0;
  std::string bound_room_id;    // Empty if no room is bound.
  std::string roomora_host_id;  // The host of the bound room.
};
struct RoomAccessEntry {
  std::string address;
  std::string location;  // A location code, such as "hk".
};

struct MeetingLiveRecord {
  std::string file_id, video_url_short, subject;
  uint64_t start_time = 0, end_time = 0;
  int32_t file_state = 0;
};

struct MeetingRecurringRule {
  uint32_t version = 0;  // Only in list entries and history.
  int32_t recurring_type = kRecurringTypeNone;
  uint32_t recurring_days = 0;  // A bit mask of weekdays or days of the month.
  uint32_t recurring_step = 0;
  int32_t recurring_frequency = 0, recurring_month_type = 0;
  int32_t until_type = 0;
  uint64_t until_date = 0;  // Not set in history.
  uint32_t until_times = 0;
  uint64_t first_start_time = 0, first_end_time = 0;
};

// One occurrence of a recurring meeting.
struct MeetingPeriod {
  std::string period_id;
  int32_t status = 0;
  uint64_t start_time = 0, end_time = 0;
  bool has_time_zone_offset = false;
  int32_t time_zone_offset = 0;
};

struct InterpretationLanguage {
  uint64_t identifier = 0;
  std::string language;
};
struct InterpretationMember {
  std::string app_id, app_uid, unique_id;
  int32_t instance_id = 0, user_type = 0;
  uint64_t av_user_id = 0;
  std::string phone_area, phone_no, nickname;
  InterpretationLanguage current_language;
  std::vector<InterpretationLanguage> language_list;
};

// The calendar that the meeting came from.
struct MeetingScheduleSource {
  int32_t type = 0;
  std::string item_id, user_id;
  bool sync_outlook = false;
};

struct MultiDeviceJoinSetting {
  bool set_by_user = false;
  int32_t setting = 0;  // 1 means allowed.
};

struct MeetingAbilityInfo {
  std::string name;  // If a name occurs twice, the later entry wins.
  uint64_t tips_res_index = 0, ability_state = 0;
};

struct ConflictingMeeting {
  std::string meeting_id;  // A string, unlike elsewhere.
  std::string meeting_code, meeting_subject;
  uint64_t order_start_time = 0, order_end_time = 0;
};
struct MeetingConflictInfo {
  std::string title, content, meeting_summary_title, meeting_summary_more_text;
  std::string negative_text, positive_text;
  uint32_t message_type = 0;
  uint64_t repeat_meetings_count = 0;

  // If this is not empty, the enclosing MeetingItemInfo is only a conflict notice.
  std::vector<ConflictingMeeting> meeting_summary;
};

// ---- Fields shared by meeting details and list entries ----

struct MeetingBaseInfo {
  uint64_t meeting_id = 0;
  std::string meeting_code;
  std::string pmi_code;  // The personal meeting code, or empty.
  std::string subject, password;
  int32_t meeting_type = 0;        // A kMeetingType.
  int64_t meeting_type_flags = 0;  // Bit 0 marks a webinar.
  int32_t state = 0, create_type = 0;
  uint64_t begin_time = 0, end_time = 0, last_modify_time = 0;
  std::string host_uid, host_appid, host_unique_id;
  std::string creator_uid, creator_appid, creator_instance_id;
  std::string meeting_url, meeting_url_oversea;
  uint32_t bit_mask_meeting_info_mask_flag = 0;  // Bit 0 masks the code; bit 1 hides the URL.
  std::string customer_data, webinar_token;
  uint32_t media_set_type = 0;
  uint64_t meeting_feature_display_flags = 0;
  std::string remark, remark_period_id;
};

// ---- Meeting details ----

struct MeetingItemInfo : MeetingBaseInfo {
  // Main meeting
  uint64_t main_meeting_id = 0;
  std::string time_zone_id, location, describe;
  std::string creator_nickname, creator_avatar_url;
  int32_t creator_account_type = 0;
  uint64_t member_limit = 0;
  int32_t role_type = 0;

  // Dial-in
  std::string meeting_pstn_phone, meeting_pstn_code, meeting_pstn_member_id, meeting_pstn_password;

  // Join and meeting options
  bool need_auth = false;
  bool is_join_with_other_instance = false;
  bool support_multi_join = false, enable_select_multi = false;
  std::string disable_reason;  // Why joining from several devices is disabled.
  uint32_t joined_instances = 0;
  int32_t is_allow_call_in = 0;
  bool is_open_ippbx = false;
  std::string call_in_message;
  int32_t mute_on_join = 0;
  uint32_t auto_mute_member = 0;
  int32_t screenshot_state = 0;
  bool meeting_lock = false;
  uint32_t join_rejected_type = 0;
  int32_t allow_join_user_type = 0;
  std::string join_meeting_tip;
  uint32_t meeting_code_type = 0;
  int32_t auto_in_waiting_room = 0;  // 2 means on.
  int32_t allow_in_before_host = 0;  // 2 means on.
  uint32_t cooperation_config_entrance = 0;
  uint64_t is_show_enterprise_limit_item = 0;
  uint32_t meeting_screen_share_type = 0;
  std::string custom_buffer, meeting_sponsor_name;
  int32_t webinar_activity_switch = 0;
  bool support_collect = false;
  int32_t relation = 0, security_verify_type = 0, district = 0;
  std::string capacity_card_id;        // May be empty.
  uint64_t big_room_expired_time = 0;  // 0 if there is none.

  // Invitees and appointed hosts
  std::vector<MeetingPersonInfo> invite_list, appointed_host_list;
  uint32_t invite_list_type = 0, invite_list_len = 0, invite_list_result = 0;
  int32_t last_ring_state = 0, invitee_action = 0;
  std::string invite_id, host_key;
  std::string teamly_selected_ticket, teamly_chat_id;
  uint32_t teamly_selected_count = 0;

  // Rooms
  std::vector<MeetingRoomInfo> meeting_room_info_list;
  std::vector<ThirdMeetingRoomInfo> third_meeting_room_info_list;
  uint32_t is_schedule_it_meeting = 0;
  std::vector<ItMeetingRoomInfo> it_meeting_room_info_list;
  std::vector<RoomAccessEntry> room_access;

  // Watermark and virtual background
  bool watermark = false;
  int32_t watermark_type = 0;
  uint32_t watermark_transparency = 0;
  bool is_allow_modify_watermark_type = false;
  bool is_virtual_background_preview = false, is_virtual_background_preview_show = false;
  std::string virtual_preview_picture_address;
  uint32_t bit_mask_info_hiden = 0;  // Which meeting information is hidden.
  bool is_bokeh_background = false;

  // Documents
  uint32_t docs_count = 0;
  bool upload_permission = false, show_add_docs_entry = false;
  std::string doc_title, doc_id;
  std::string doc_creator_nick_name, doc_creator_app_uid, doc_creator_app_id;
  uint32_t doc_type = 0, doc_update_time = 0;

  // Live
  bool meeting_live_enable = false, enable_live_before_meeting = false;
  std::string meeting_live_url, custom_live_title, custom_live_url;
  uint32_t roomora_account_type = 0;
  std::vector<MeetingLiveRecord> live_record_list;

  // Recurrence, valid only for kMeetingTypeRecurring
  std::string current_period_id, creator_time_zone;
  MeetingRecurringRule recurring_rule;
  std::vector<MeetingPeriod> periods;
  bool has_more_periods = false;
  uint32_t remain_periods = 0;

  // Simultaneous interpretation
  bool si_enable = false;
  int32_t si_type = 0;
  int32_t si_state = 0;  // For the key "si_status"; that name is a macro in <signal.h>.
  std::vector<InterpretationMember> si_member_list;

  // Vote
  uint32_t vote_count = 0, finished_vote_count = 0;
  std::string vote_url, vote_batch_id;
  bool show_vote = false;

  // Enrolment. The fields from order_id on are valid only if enroll_status is not 0.
  bool need_enroll = false;
  std::string enroll_url;
  uint32_t meeting_enroll_count = 0, enroll_status = 0;
  int32_t pay_meeting_type = 0;
  std::string order_id, sponsor;
  int32_t order_status = 0;
  uint32_t order_price = 0, product_price = 0, remain_ticket = 0;
  uint64_t max_enroll_count = 0;

  // Breakout room
  int32_t breakout_room_status = 0;
  bool show_breakout_room_entry = false;
  uint32_t breakout_room_num_limit = 0;

  MeetingScheduleSource schedule_source;
  int32_t create_from = 0;
  MultiDeviceJoinSetting multi_device_join;

  // Abilities
  std::string meeting_setting_json, meeting_ability_json;
  std::vector<MeetingAbilityInfo> meeting_ability;

  // Remembering the password at the next join
  bool auto_remember_allowed = false;
  int32_t auto_remember_password = 0;                      // 0 not remembered, 1 remembered, 2 option not ticked
  std::string auto_remember_password_reason_disable_text;  // Expected only if the above is 0.

  // Further settings
  bool is_anonymous = false;
  uint32_t cloud_record_permission = 0;
  bool is_roomora_cloud_record_file_belong_personal = false;
  bool show_qa_entry = false;
  uint32_t detail_media_set_type = 0;  // Used instead of the base's media_set_type.
  uint32_t auto_record_type = 0, member_or_host_auto_record_type = 0, hybrid_cloud_record_transfer_type = 0;
  int32_t meeting_admission_type = 0;
  bool is_allow_remote_control = false;
  uint32_t preparation_state = 0;  // For webinars: 1 if preparation is still ahead, 2 while preparing.
  std::string ms_meeting_id;
  uint64_t open_app_count = 0;
  bool consume_promotion_card = false;
  uint32_t cross_meeting_type = 0;
  uint64_t purpose_type = 0;
  bool allow_enterprise_intranet_only = false;

  MeetingActivityInfo activity;
  MeetingConflictInfo conflict;
};

// ---- One entry of the user's meeting list ----

// One of the user's devices that is in the meeting.
struct MeetingInstanceInfo {
  std::string instance_id, instance_url_in_meeting, instance_desc_in_meeting;
};

struct MultiJoinDevice {
  std::string instance_id, device_id;
};

struct MeetingListItemInfo : MeetingBaseInfo {
  int32_t data_source = 0, role_type = 0;
  int32_t enroll_status = 0;  // Signed, unlike in MeetingItemInfo.
  MeetingScheduleSource schedule_source;
  int32_t last_ring_state = 0;
  uint64_t last_ring_time = 0;
  std::string invite_id, host_key;
  int32_t invitee_action = 0;
  int32_t pay_meeting_type = 0, pay_guide_show_type = 0;
  int32_t security_verify_type = 0, relation = 0;
  std::string creator_nickname;
  MeetingRecurringRule recurring_rule;  // recurring_type is -1 if there is none.
  uint32_t bit_mask_info_hiden = 0;
  std::string current_period_id;
  bool in_meeting = false, is_not_my_meeting = false;
  std::vector<MeetingInstanceInfo> instance_list;
  std::string multi_desc_in_meeting;
  std::vector<RoomAccessEntry> room_access;
  uint32_t is_schedule_it_meeting = 0;
  std::vector<ItMeetingRoomInfo> it_meeting_room_info_list;

  // Joining with several devices
  bool show_entry = false, enable_multi_join = false;
  int32_t enable_multi_join_reason = 0, enable_multi_join_sub_reason = 0;
  uint32_t pay_guide_type = 0;
  std::vector<MultiJoinDevice> joined_devices;

  MeetingActivityInfo activity;

  // Documents
  uint32_t docs_num = 0;
  std::string docs_name;
  bool docs_upload_permission = false;
};

// ---- A past meeting, to be scheduled again ----

struct HistoryMeetingScheduleInfo {
  std::string subject, time_zone_id, location;
  int32_t create_type = 0;
  bool calendar_switch = false;
  std::string calendar_name;
  bool is_anonymous = false;
  std::string password, host_key;
  int32_t media_set_type = 0;  // Signed, unlike in MeetingBaseInfo. 1 is an internal meeting.
  int32_t meeting_type = 0;    // A kMeetingType.
  uint64_t begin_time = 0, end_time = 0;
  MeetingRecurringRule recurring_rule;

  int32_t allow_join_user_type = 0;
  bool watermark = false;
  int32_t watermark_type = 0;
  uint32_t cloud_record_transfer_type = 0, auto_record_type = 0;
  int32_t allow_in_before_host = 0;  // 2 means on.
  int32_t auto_in_waiting_room = 0;  // 2 means on.
  bool mute_on_join = false;
  bool auto_mute_by_member_count = false;  // Takes precedence over mute_on_join.
  int32_t screenshot_state = 0;
  MultiDeviceJoinSetting multi_device_join;

  bool invite_person_has_invalid = false, host_has_invalid = false;
  std::vector<MeetingPersonInfo> invite_list, appointed_host_list;
};

}  // namespace velmosdk
