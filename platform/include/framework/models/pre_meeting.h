#pragma once

#include "framework/models/ids.h"

namespace models::pre_meeting {

enum Call : int {
  kGetRecurringEnd = 14,         // the stored recurring rule with creator_time_zone: string and either until_type: 1,
                                 // until_date: 0 (asks for the date) or until_type: 0, until_times: 0 (asks for the
                                 // count) -> {result: int32, until_date: uint64 (s), until_times: uint32}
  kGetPasswordRules = 25,        // -> {meeting_pwd_en_letter: bool}
  kHasScheduleTypeSetting = 26,  // -> the call's bool
  kGetAutoRecordConfig = 34,     // -> {auto_record_default: int32 (1 = local), cloud_record_ability,
                                 // local_record_ability, auto_record_check, auto_record_lock,
                                 // auto_record_cloud_start_member_join: bool}
  kSetPendingJoin = 78,          // {join_meeting_code, join_meeting_id, join_invite_id, switch_crop_id: string,
                                 // cross_account_type: int64, should_switch_crop: true} -> none; a failure is logged
  kBookingBlockedWithoutView = 95,
  kBookingBlockedAlertShown = 98,
  kApplyForBooking = 101,
  kIsMeetingRemarkOn = 110,  // -> the call's bool
};

enum Event : int {
  kMeetingAdded = 24,  // {meeting_id: uint64}
};

constexpr Id ModelOf(Call) { return kPreMeeting; }
constexpr Id ModelOf(Event) { return kPreMeeting; }

}  // namespace models::pre_meeting
