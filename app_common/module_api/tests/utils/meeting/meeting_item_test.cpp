/*
 * Checks the functions that turn SDK meeting structures into Variant maps for full items, list
 * entries and history schedules, and the one that prepares an item for the log. The Filled types
 * number their fields and record the expected keys while they are constructed; then the conversion
 * runs and Check() compares both sides. Rules that hinge on particular values go through
 * CheckCases(), which changes a default structure and reads one path of the result. The fixture
 * provides the texts and the web host, so it must exist before a conversion.
 */
#include "module_api/utils/meeting/meeting_item.h"

#include <gtest/gtest.h>

#include <functional>
#include <string>
#include <vector>

#include "filled.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/meeting/list_meeting_item.h"
#include "module_api/utils/web/web_urls.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

// Fills the fields that several kinds of item share.
template <class Info>
class FilledItem : public Filled<Info> {
 protected:
  using Filled<Info>::Filled;
  using Filled<Info>::Expect;

  // FilledMeeting and FilledListEntry call this first and then override some of its expectations.
  // FilledHistory does not call it. As a member of a template it is compiled only where it is
  // used, so the history structure need not derive from MeetingBaseInfo.
  void FillBase() {
    // Inside a template, unqualified names are not looked up in a base that depends on Info, so
    // the fields are reached through this reference. FILL drops everything up to the last dot,
    // which turns "base.meeting_id" into the key "meeting_id".
    velmosdk::MeetingBaseInfo& base = *this;
    FILL("", base.meeting_id, base.pmi_code, base.subject, base.password, base.meeting_type, base.meeting_type_flags,
         base.state, base.create_type, base.begin_time, base.end_time, base.last_modify_time, base.host_uid,
         base.host_appid, base.host_unique_id, base.creator_uid, base.creator_appid, base.creator_instance_id,
         base.meeting_url, base.meeting_url_oversea, base.customer_data, base.webinar_token, base.media_set_type,
         base.meeting_feature_display_flags, base.remark, base.remark_period_id);
    // A personal code takes precedence over this text. pmi_code is the second field filled, so
    // both code keys must hold "text 2".
    base.meeting_code = "of a personal meeting";
    Expect("meeting_code", base.pmi_code);
    Expect("formatted_meeting_code", base.pmi_code);  // Not a valid code, so it is not grouped.
    Expect("formatted_meeting_url", "");
    // The value 2 hides the formatted URL but leaves the code unmasked. The assignment yields the
    // field itself, so the expected value keeps the integer type of the field.
    Expect("bit_mask_meeting_info_mask_flag", base.bit_mask_meeting_info_mask_flag = 2);
  }

  // Records the expectations under `path` and returns the person, which the caller must store at
  // that same place in the structure. A wrong index in the path makes Check() report both a
  // missing and an unexpected key.
  velmosdk::MeetingPersonInfo FillPerson(const std::string& path) {
    velmosdk::MeetingPersonInfo person;
    FILL(path, person.app_id, person.app_uid, person.english_name, person.local_name, person.tel_number,
         person.phone_number, person.email, person.department, person.avatar);
    // These are the initials of the english_name assigned below, which is used although local_name
    // is filled too.
    Expect(path + "avatar_name", "AS");
    person.english_name = "Ann Smith";
    // Replaces the expectation that FILL recorded for the numbered text, because expectations are
    // keyed by path.
    Expect(path + "english_name", person.english_name);
    return person;
  }

  // Leaves bound_room_id unset. FilledMeeting sets it afterwards and then expects a nested
  // meeting_room_info.
  velmosdk::ItMeetingRoomInfo FillItRoom(const std::string& path) {
    velmosdk::ItMeetingRoomInfo room;
    FILL(path, room.meeting_room_name, room.uni_code, room.start_time, room.end_time, room.meeting_room_status);
    return room;
  }

  // Covers the keys common to the three kinds of item. The callers add the rest: until_date for a
  // full item, version for a history item, and both for a list entry. Since Check() rejects
  // unexpected keys, this also proves which of them each kind leaves out.
  void FillRecurringRule(velmosdk::MeetingRecurringRule& rule) {
    FILL("recurring_rule.", rule.recurring_type, rule.recurring_days, rule.recurring_step, rule.recurring_frequency,
         rule.recurring_month_type, rule.until_type, rule.until_times, rule.first_start_time, rule.first_end_time);
  }

  void FillScheduleSource(velmosdk::MeetingScheduleSource& source) {
    FILL("schedule_source.", source.type, source.item_id, source.user_id, source.sync_outlook);
  }

  void FillActivity(velmosdk::MeetingActivityInfo& activity) {
    FILL("activity_info.", activity.activity_id, activity.activity_name, activity.start_time, activity.end_time,
         activity.sponsor_id, activity.sponsor_name);
    activity.lobby_path = "/lobby";
    activity.invite_path = "/invite";
    activity.edit_path = "/edit";
    Expect("activity_info.lobby_url", "https://w.example/lobby");
    Expect("activity_info.invite_url", "https://w.example/invite");
    Expect("activity_info.edit_url", "https://w.example/edit");
    // The item stores this value as int64 whatever the width of the field. A negative number shows
    // that the sign survives: a detour through uint32 would give 4294967293.
    Expect("activity_info.user_role", int64_t{activity.user_role = -3});
    Expect("activity_info.activity_type", int64_t{activity.activity_type = 2});
  }
};

// Expects a full item. The statements follow an order: FillBase() runs before the lines that
// override its expectations, and elements are added to a list before their fields are filled.
struct FilledMeeting : FilledItem<velmosdk::MeetingItemInfo> {
  explicit FilledMeeting(int round) : FilledItem(round) {
    FillBase();
    // Overrides the number that FillBase() gave to meeting_type. The rule and the periods expected
    // further down belong to a meeting of this type.
    Expect("meeting_type", meeting_type = velmosdk::kMeetingTypeRecurring);
    FILL("", main_meeting_id, time_zone_id, location, describe, creator_nickname, creator_avatar_url,
         creator_account_type, member_limit, role_type);
    FILL("", meeting_pstn_phone, meeting_pstn_code, meeting_pstn_member_id, meeting_pstn_password);

    FILL("", need_auth, is_join_with_other_instance, is_allow_call_in, is_open_ippbx, call_in_message, mute_on_join,
         auto_mute_member, screenshot_state, meeting_lock, join_rejected_type, allow_join_user_type, join_meeting_tip,
         meeting_code_type, cooperation_config_entrance, is_show_enterprise_limit_item, meeting_screen_share_type,
         custom_buffer, meeting_sponsor_name, webinar_activity_switch, support_collect, relation, security_verify_type,
         district, capacity_card_id, big_room_expired_time);
    FILL("multi_join_info.", support_multi_join, enable_select_multi, disable_reason, joined_instances);
    // The switch below is true for 2, and a later test shows that it is false for 1.
    // allow_in_before_host stays at its default, which turns the other switch off.
    auto_in_waiting_room = 2;
    Expect("allow_auto_enter_waiting_room_switch", true);
    Expect("allow_enter_before_host_switch", false);

    invite_list = {FillPerson("invite_list.0.")};
    // Added here and not in FillPerson(), because the appointed hosts and the people in a history
    // item have no such key.
    Expect("invite_list.0.avatar_type", 1);
    appointed_host_list = {FillPerson("appointed_host_list.0.")};
    FILL("", invite_list_type, invite_list_len, invite_list_result, last_ring_state, invitee_action, invite_id,
         host_key, teamly_selected_ticket, teamly_chat_id, teamly_selected_count);

    auto& room = meeting_room_info_list.emplace_back();
    FILL("meeting_room_info_list.0.", room.meeting_room_name, room.roomora_host_id, room.meeting_room_id,
         room.meeting_room_status, room.area_id, room.building_id);
    auto& third_room = third_meeting_room_info_list.emplace_back();
    FILL("third_meeting_room_info_list.0.", third_room.meeting_room_name, third_room.meeting_room_id,
         third_room.meeting_room_status);
    FILL("", is_schedule_it_meeting);
    it_meeting_room_info_list = {FillItRoom("it_meeting_room_info_list.0.")};
    auto& it_room = it_meeting_room_info_list[0];
    const std::string bound = "it_meeting_room_info_list.0.meeting_room_info.";
    FILL(bound, it_room.roomora_host_id);
    // The nested room takes its ID from bound_room_id, and repeats the name and status of the
    // outer room.
    Expect(bound + "meeting_room_id", it_room.bound_room_id = "bound");
    Expect(bound + "meeting_room_name", it_room.meeting_room_name);
    Expect(bound + "meeting_room_status", it_room.meeting_room_status);

    FILL("", watermark, watermark_type, watermark_transparency, is_virtual_background_preview,
         is_virtual_background_preview_show, virtual_preview_picture_address, bit_mask_info_hiden, is_bokeh_background);
    FILL("watermark_info.", is_allow_modify_watermark_type);

    FILL("", docs_count, upload_permission);
    // The same count appears under two keys.
    Expect("docs_num", docs_count);
    FILL("docs_info.", show_add_docs_entry, doc_title, doc_id, doc_type, doc_update_time);
    // These three keys lack the "doc_" prefix of their fields, so FILL cannot derive them.
    Expect("docs_info.creator_nick_name", doc_creator_nick_name = "creator's name");
    Expect("docs_info.creator_app_uid", doc_creator_app_uid = "creator's uid");
    Expect("docs_info.creator_app_id", doc_creator_app_id = "creator's app");

    FILL("", meeting_live_enable, enable_live_before_meeting, meeting_live_url, custom_live_title, custom_live_url,
         roomora_account_type);
    Expect("should_show_live_url", false);
    auto& live = live_record_list.emplace_back();
    FILL("live_record_list.0.", live.file_id, live.video_url_short, live.subject, live.start_time, live.end_time,
         live.file_state);

    FILL("", current_period_id, creator_time_zone, has_more_periods, remain_periods);
    FillRecurringRule(recurring_rule);
    FILL("recurring_rule.", recurring_rule.until_date);
    // Both periods are created before they are filled, so no reference into the vector is
    // invalidated by growth.
    periods.resize(2);
    periods[0].time_zone_offset = 1;  // Ignored, because has_time_zone_offset is false.
    FILL("periods.0.", periods[0].period_id, periods[0].status, periods[0].start_time, periods[0].end_time);
    FILL("periods.1.", periods[1].period_id, periods[1].status, periods[1].start_time, periods[1].end_time);
    periods[1].has_time_zone_offset = true;
    // The offset is still 0 and must be written nevertheless, because the flag and not the value
    // decides whether the key exists.
    Expect("periods.1.time_zone_offset", 0);

    FILL("", si_enable, si_type);
    Expect("si_status", si_state = 3);
    auto& member = si_member_list.emplace_back();
    FILL("si_member_list.0.", member.app_id, member.app_uid, member.unique_id, member.instance_id, member.user_type,
         member.av_user_id, member.phone_area, member.phone_no, member.nickname);
    FILL("si_member_list.0.current_language.", member.current_language.identifier, member.current_language.language);
    auto& language = member.language_list.emplace_back();
    FILL("si_member_list.0.language_list.0.", language.identifier, language.language);

    FILL("vote_info.", vote_count, finished_vote_count, vote_url, vote_batch_id, show_vote);
    FILL("", need_enroll, enroll_url, meeting_enroll_count, enroll_status, pay_meeting_type);
    FILL("enroll_data.", order_id, sponsor, order_status, order_price, product_price, remain_ticket, max_enroll_count);
    FILL("breakout_room_info.", breakout_room_status, show_breakout_room_entry, breakout_room_num_limit);

    FillScheduleSource(schedule_source);
    // A full item repeats the schedule source at the top level, under these older flat keys as
    // well as the nested map. A list entry has just the nested map.
    Expect("schedule_source_type", schedule_source.type);
    Expect("schedule_source_item_id", schedule_source.item_id);
    Expect("schedule_source_user_id", schedule_source.user_id);
    Expect("sync_outlook", schedule_source.sync_outlook);
    FILL("", create_from);
    FILL("multi_device_join.", multi_device_join.set_by_user);
    // `setting` keeps its default here. Other tests show that 1 allows joining and 2 does not.
    Expect("multi_device_join.allow", false);

    FILL("", meeting_setting_json, meeting_ability_json);
    // The list becomes a map keyed by name, and the later of two equal names wins: "share" ends
    // with 5 and 6, not 1 and 2.
    meeting_ability = {{"share", 1, 2}, {"chat", 3, 4}, {"share", 5, 6}};
    Expect("meeting_ability.chat.tips_res_index", uint64_t{3});
    Expect("meeting_ability.chat.ability_state", uint64_t{4});
    Expect("meeting_ability.share.tips_res_index", uint64_t{5});
    Expect("meeting_ability.share.ability_state", uint64_t{6});

    // No field is set for these keys, so the conversion has to supply the defaults itself.
    Expect("auto_remember_password.auto_remember_password", 0);
    Expect("auto_remember_password.auto_remember_password_text", "");
    Expect("auto_remember_password.auto_remember_password_show", false);
    Expect("auto_remember_password.auto_remember_password_check", false);
    Expect("auto_remember_password.auto_remember_password_reason_disable_text", "");

    FILL("", is_anonymous, cloud_record_permission, is_roomora_cloud_record_file_belong_personal, show_qa_entry,
         auto_record_type, member_or_host_auto_record_type, hybrid_cloud_record_transfer_type, meeting_admission_type,
         is_allow_remote_control, preparation_state, ms_meeting_id, open_app_count, consume_promotion_card,
         cross_meeting_type, purpose_type, allow_enterprise_intranet_only);
    // Takes precedence over the media_set_type from FillBase(). The value 1000 exceeds the number
    // of fields filled, so it cannot equal the base value by chance.
    Expect("media_set_type", detail_media_set_type = 1000);
    FillActivity(activity);
  }
};

// Expects a list entry, which groups flat fields differently from a full item: the joined devices,
// for example, appear as multi_join_config.instance_ids.
struct FilledListEntry : FilledItem<velmosdk::MeetingListItemInfo> {
  explicit FilledListEntry(int round) : FilledItem(round) {
    FillBase();
    FILL("", data_source, role_type, enroll_status, last_ring_state, last_ring_time, invite_id, host_key,
         invitee_action, pay_meeting_type, pay_guide_show_type, security_verify_type, relation, creator_nickname,
         bit_mask_info_hiden, current_period_id, in_meeting, is_not_my_meeting, multi_desc_in_meeting,
         is_schedule_it_meeting);
    FillScheduleSource(schedule_source);
    FillRecurringRule(recurring_rule);
    FILL("recurring_rule.", recurring_rule.version, recurring_rule.until_date);
    auto& instance = instance_list.emplace_back();
    FILL("instance_list.0.", instance.instance_id, instance.instance_url_in_meeting, instance.instance_desc_in_meeting);
    // With no bound room set, the entry must not contain a nested meeting_room_info.
    it_meeting_room_info_list = {FillItRoom("it_meeting_room_info_list.0.")};
    FILL("multi_join_config.", show_entry, enable_multi_join, enable_multi_join_reason, enable_multi_join_sub_reason,
         pay_guide_type);
    auto& device = joined_devices.emplace_back();
    FILL("multi_join_config.instance_ids.0.", device.instance_id, device.device_id);
    FillActivity(activity);
    FILL("docs_summary.", docs_num, docs_name);
    Expect("docs_summary.docs_upload_permission", docs_upload_permission = true);
  }
};

// Expects a history item. It lists its fields itself, and several of its keys are computed from
// them instead of copied.
struct FilledHistory : FilledItem<velmosdk::HistoryMeetingScheduleInfo> {
  explicit FilledHistory(int round) : FilledItem(round) {
    FILL("", subject, time_zone_id, location, create_type, calendar_switch, calendar_name, is_anonymous, password,
         host_key, media_set_type, meeting_type, begin_time, end_time, allow_join_user_type, watermark, watermark_type,
         cloud_record_transfer_type, auto_record_type, allow_in_before_host, screenshot_state);
    // media_set_type is the tenth field filled and so holds 10, while this key becomes true for 1.
    Expect("enable_internal_meeting", false);
    // begin_time and end_time are the 12th and 13th fields filled, so the duration is 13 - 12 = 1.
    Expect("duration", end_time - begin_time);
    FillRecurringRule(recurring_rule);
    FILL("recurring_rule.", recurring_rule.version);
    // allow_in_before_host is the 19th field filled, and 19 does not enable the switch as 2 would.
    Expect("allow_enter_before_host_switch", false);
    Expect("auto_in_waiting_room", auto_in_waiting_room = 2);
    Expect("allow_auto_enter_waiting_room_switch", true);
    // The key holds a number, not the flag of the same name. It is 1 if neither mute flag is set,
    // 0 for mute_on_join alone and 2 if auto_mute_by_member_count is set as well.
    Expect("mute_on_join", 1);
    Expect("auto_mute_by_member_count_switch", false);
    FILL("multi_device_join.", multi_device_join.set_by_user);
    multi_device_join.setting = 1;
    Expect("multi_device_join.allow", true);
    FILL("", invite_person_has_invalid, host_has_invalid);
    invite_list = {FillPerson("invite_list.0.")};
    appointed_host_list = {FillPerson("appointed_host_list.0.")};
  }
};

// The client is a member, so it exists before the constructor body initializes the resources. Each
// test gets a new fixture, and with it no texts, switches or events from another test.
struct MeetingItem : testing::Test {
  MeetingItem() {
    framework::Resource::InitInstance();
    web::SetWebHost("w.example");
  }
  platform_test::Client client;
};

TEST_F(MeetingItem, HasEveryKeyWithTheRightTypeAndWidth) {
  // A boolean gets bit `round` of its field number. Fields 1 and 3 are both true in round 0 but
  // differ in round 1, where 1 gives false and 3 gives true. Eight rounds separate field numbers
  // up to 255. The loop stops at the first failing round, since later ones would mostly repeat its
  // messages.
  for (int round = 0; round < kRounds && !HasFailure(); ++round) {
    FilledMeeting meeting(round);
    Variant item;
    EXPECT_TRUE(MakeMeetingItem(&meeting, item));
    meeting.Check(item);

    FilledListEntry entry(round);
    Variant list_item;
    EXPECT_TRUE(MakeListMeetingItem(&entry, list_item));
    entry.Check(list_item);

    FilledHistory history(round);
    Variant history_item;
    EXPECT_TRUE(MakeHistoryScheduleItem(&history, history_item));
    history.Check(history_item);
  }
}

// Returns the value at the dotted `path`, or null if there is none.
Variant At(const Variant& record, const std::string& path) {
  // Splits off the first component and recurses on the rest: "invite_list.0.avatar_type" becomes
  // "invite_list" and then "0.avatar_type". Without a dot, find() returns npos and substr() takes
  // the whole path.
  const size_t dot = path.find('.');
  const std::string key = path.substr(0, dot);
  // An array needs a numeric component, because std::stoul() throws for anything else.
  const Variant member = record.IsArray() ? record[std::stoul(key)] : record[key];
  return dot == std::string::npos ? member : At(member, path.substr(dot + 1));
}

// Describes one change to a default structure and the value it must produce at one path of the
// item.
template <class Info>
struct Case {
  std::function<void(Info& info)> change;
  std::string path;
  Variant expected;  // Null means that the key is absent.
};

// Runs every row through the given conversion, which must succeed each time. Structures that make
// it return false need a test of their own.
template <class Info>
void CheckCases(bool (*make_item)(const Info* info, Variant& item), const std::vector<Case<Info>>& cases) {
  for (const auto& [change, path, expected] : cases) {
    // Created anew for each row, so a change cannot leak into the next one and an empty change
    // tests the defaults.
    Info info;
    change(info);
    Variant item;
    EXPECT_TRUE(make_item(&info, item));
    EXPECT_EQ(At(item, path), expected) << path;
  }
}

TEST_F(MeetingItem, FullItemComputesDerivedAndOptionalKeys) {
  // Used for an empty subject if the meeting has a personal code. Without pmi_code the subject
  // stays empty, even though the creator has a name.
  client.texts[0x6DE822BB_id] = "{nickname}'s meeting";
  client.texts[0x9042D58D_id] = "Rooms: ";
  client.texts[0xD41D2C51_id] = "{mra_ip} ({mra_location}) ";
  client.texts[0x9D7A6D1A_id] = "Calendar: ";
  client.texts[0x790BFADD_id] = "{mra_ip} in {mra_location} ";
  client.texts[0x5412A9CC_id] = "Hong Kong";
  const std::vector<velmosdk::RoomAccessEntry> rooms = {{"192.0.2.1", "hk"}, {"192.0.2.2", "unknown"}};

  // Most optional keys are tested on a default structure, where they must be absent. An empty
  // invite_list is different: it is written as an empty array.
  CheckCases<velmosdk::MeetingItemInfo>(
      MakeMeetingItem,
      {
          {[](auto& info) { info.meeting_code = "123456789"; }, "formatted_meeting_code", "123 456 789"},
          {[](auto& info) { info.pmi_code = "1", info.creator_nickname = "Ann"; }, "subject", "Ann's meeting"},
          {[](auto& info) { info.creator_nickname = "Ann"; }, "subject", ""},
          {[](auto& info) { info.allow_in_before_host = 2; }, "allow_enter_before_host_switch", true},
          {[](auto& info) { info.allow_in_before_host = 3; }, "allow_enter_before_host_switch", false},
          {[](auto& info) { info.auto_in_waiting_room = 1; }, "allow_auto_enter_waiting_room_switch", false},
          {[](auto& info) {}, "capacity_card_id", nullptr},
          {[](auto& info) {}, "big_room_expired_time", nullptr},
          {[](auto& info) {}, "activity_info", nullptr},
          {[](auto& info) {}, "invite_list", VariantArray()},
          {[](auto& info) { info.invite_list.resize(1), info.invite_list[0].avatar_flag = 4; },
           "invite_list.0.avatar_type", 2},
          {[](auto& info) { info.invite_list.resize(1), info.invite_list[0].local_name = "Bob"; },
           "invite_list.0.avatar_name", "B"},
          {[](auto& info) {}, "mra", nullptr},
          {[&](auto& info) { info.room_access = rooms; }, "mra", "Rooms: 192.0.2.1 (Hong Kong) 192.0.2.2 () \n"},
          {[&](auto& info) { info.room_access = rooms; }, "mra_ics",
           "Calendar: 192.0.2.1 in Hong Kong 192.0.2.2 in  \\n"},
          {[](auto& info) { info.it_meeting_room_info_list.resize(1); },
           "it_meeting_room_info_list.0.meeting_room_info", nullptr},
          {[](auto& info) {}, "live_record_list", nullptr},
          {[](auto& info) {}, "recurring_rule", nullptr},
          {[](auto& info) {}, "periods", nullptr},
          {[](auto& info) { info.si_member_list.resize(1); }, "si_member_list.0.language_list", nullptr},
          {[](auto& info) {}, "enroll_data", nullptr},
          {[](auto& info) {}, "meeting_ability", nullptr},
          {[](auto& info) {}, "meeting_ability_json", nullptr},
          {[](auto& info) { info.multi_device_join.setting = 1; }, "multi_device_join.allow", true},
      });
}

TEST_F(MeetingItem, ListItemIncludesOptionalKeysOnlyIfPresent) {
  // Shared by the runs before and after the switch is turned off, so the switch is the sole
  // difference between them.
  const auto with_activity = [](auto& info) { info.activity.activity_id = "a"; };
  // A recurring_type of 0 counts as present, so the rule must not be tested for by treating zero
  // as unset.
  CheckCases<velmosdk::MeetingListItemInfo>(
      MakeListMeetingItem,
      {
          {[](auto& info) {}, "recurring_rule", nullptr},
          {[](auto& info) { info.recurring_rule.recurring_type = 0; }, "recurring_rule.recurring_type", 0},
          {[](auto& info) {}, "activity_info", nullptr},
          {with_activity, "activity_info.activity_id", "a"},
          {[](auto& info) {}, "docs_summary", nullptr},
          {[](auto& info) {}, "multi_join_config.instance_ids", VariantArray()},
      });
  // Turning the switch off removes activity_info although the entry has an activity. The run above
  // leaves the switch unset, which keeps the key.
  client.SetSwitch("activity", "is_meeting_list_support_activity_tag", false);
  CheckCases<velmosdk::MeetingListItemInfo>(MakeListMeetingItem, {{with_activity, "activity_info", nullptr}});
}

TEST_F(MeetingItem, HistoryItemComputesDerivedKeys) {
  // Gives the two sources of a duration different lengths. A single meeting lasts 160 - 100 = 60,
  // while a recurring one uses the first occurrence of its rule, 4600 - 1000 = 3600.
  const auto set_times = [](auto& info) {
    info.begin_time = 100, info.end_time = 160;
    info.recurring_rule.first_start_time = 1000, info.recurring_rule.first_end_time = 4600;
  };
  CheckCases<velmosdk::HistoryMeetingScheduleInfo>(
      MakeHistoryScheduleItem,
      {
          {set_times, "duration", 60},
          {[&](auto& info) { set_times(info), info.meeting_type = velmosdk::kMeetingTypeRecurring; }, "duration", 3600},
          {[](auto& info) { info.media_set_type = 1; }, "enable_internal_meeting", true},
          {[](auto& info) { info.allow_in_before_host = 2; }, "allow_enter_before_host_switch", true},
          {[](auto& info) { info.mute_on_join = true; }, "mute_on_join", 0},
          {[](auto& info) { info.mute_on_join = info.auto_mute_by_member_count = true; }, "mute_on_join", 2},
          {[](auto& info) { info.multi_device_join.setting = 2; }, "multi_device_join.allow", false},
      });
}

TEST_F(MeetingItem, WritesOnlyConflictInfoIfMeetingsConflict) {
  // One round is enough here, so the round is fixed at 0.
  struct FilledNotice : Filled<velmosdk::MeetingItemInfo> {
    FilledNotice() : Filled(0) {
      FILL("meeting_conflict_info.", conflict.title, conflict.content, conflict.meeting_summary_title,
           conflict.meeting_summary_more_text, conflict.negative_text, conflict.positive_text, conflict.message_type,
           conflict.repeat_meetings_count);
      auto& meeting = conflict.meeting_summary.emplace_back();
      FILL("meeting_conflict_info.meeting_summary.0.", meeting.meeting_id, meeting.meeting_code,
           meeting.meeting_subject, meeting.order_start_time, meeting.order_end_time);
    }
  } notice;
  // Set without an expectation, so Check() fails if the ordinary keys are written too.
  notice.subject = "not in the notice";
  Variant item;
  // False does not mean that nothing was written: the caller still finds the conflict notice in
  // the item.
  EXPECT_FALSE(MakeMeetingItem(&notice, item));
  notice.Check(item);
}

TEST_F(MeetingItem, WritesNothingForNullInfo) {
  // The calls share one item, so the final check covers them all, including the function whose
  // result is not tested.
  Variant item;
  EXPECT_FALSE(MakeMeetingItem(nullptr, item));
  EXPECT_FALSE(MakeListMeetingItem(nullptr, item));
  MakeMeetingListItemDocsSummary(nullptr, item);
  EXPECT_FALSE(MakeHistoryScheduleItem(nullptr, item));
  EXPECT_TRUE(item.IsNull());
}

TEST_F(MeetingItem, ReportsACreatorWithoutAName) {
  velmosdk::MeetingItemInfo info;
  Variant item;
  // The creator has no name yet, so this call reports the event. The second call has a name and
  // must not add another.
  MakeMeetingItem(&info, item);
  info.creator_nickname = "Ann";
  MakeMeetingItem(&info, item);
  // Stops the test if there is no event, because the next line reads the first one.
  ASSERT_EQ(client.events.size(), 1u);
  EXPECT_EQ(client.events[0].name, "empty_creator_name");
}

TEST(MeetingItemLog, HidesSecretsAndUrlQueriesAtAnyDepth) {
  // Puts the secret under several key names, after "?" and "#" in URLs, and inside a map in an
  // array. A single search of the text then covers all these places.
  const Variant item = platform_test::Map(R"({"password": "SECRET", "url": "https://h.example/join?p=SECRET",
      "live": [{"live_password": "SECRET", "access_token": "SECRET", "addr": "https://h.example/live#SECRET"}]})");
  const std::string text = MeetingItemForLog(item);
  EXPECT_EQ(text.find("SECRET"), std::string::npos) << text;
  // The host has to remain readable, so dropping the URLs altogether would fail.
  EXPECT_NE(text.find("h.example"), std::string::npos) << text;
}

}  // namespace
}  // namespace velmo_common::utils
