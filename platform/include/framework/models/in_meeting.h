#pragma once

#include "framework/models/ids.h"

namespace models::in_meeting {

enum Call : int {
  kIsInMeeting = 0,            // -> the call's bool; a caller that passes a result gets {meeting_code: string}
  kIsMeetingViewShown = 1,     // -> the call's bool
  kGetCurrentMeeting = 3,      // -> {result: int32 (0 = in a meeting), meeting_item: map, meeting_code: string};
                               // outside a meeting, the call fails or result is not 0
  kGetMeetingInformation = 6,  // -> {result: int32 (0 = in a meeting), meeting_item: map}
  kGetJoinSource = 7,          // -> {join_from: int64, rs: string}
  kGetRoomInfo = 8,            // -> {im_group_id: string, im_type: int32, av_room_id: uint64}
  kGetWaitingRoomState = 11,   // -> int32 (1 = in the waiting room)
  kLeaveMeeting = 13,          // {reason_code: int32, reason_msg: string (optional)} -> any, only logged; false = not
                               // in a meeting
  kEndMeeting = 14,            // the meeting item with delete_meeting: bool, remove_all_users: true -> any, only
                               // logged; false = failed
  kIsMediaRoomJoined = 23,     // -> the call's bool
  kGetForceAudioMode = 26,     // -> {enable: bool}
  kGetMeetingIdentity = 29,    // -> {meeting_id: uint64, meeting_code, pmi_code, password: string,
                               // bit_mask_meeting_info_mask_flag: uint32}; false = not in a meeting
  kGetReportProperties = 31,   // -> map of strings
  kGetRoomMode = 39,           // -> int64 (4 = cast)
  kIsJoining = 43,             // -> the call's bool
  kIsJoinPending = 44,         // -> the call's bool
  kResetWithoutMeeting = 50,
  kGetAbilityState = 53,      // {key: string} -> {ability_state: int32}, or int32 (0 or null = unset, 1 = on; for
                              // "one-person-overtime-duration", the duration in seconds)
  kGetAbilities = 54,         // {} -> {ability_map: {ability key: {ability_state: int32 (1 = on), tips_res_index:
                              // int64}}}
  kIsInternalMeeting = 55,    // -> the call's bool
  kGetBreakoutRoomType = 56,  // -> {breakout_room_type: int64 (1 = in a breakout room)}
  kCheckNewJoin = 62,         // {meeting_id: uint64, meeting_subject: string, join_params: any (optional),
                              // subscriber_token: uint64} -> none; false = rejected, else replies with event
                              // kJoinConfirmed or kJoinCancelled
  kGetUsageState = 66,        // -> uint32 (1 = high usage: streams are limited)
  kGetCreator = 70,           // -> {creator_uid: string, creator_account_type: int32}
  kIsWebinar = 95,            // -> bool
};

enum Event : int {
  kJoinCompleted = 1,        // {result: int32 (0 = joined)}
  kLeaveCompleted = 2,       // forwarded
  kSwitchedToAudioMode = 9,  // not read
  kMovedToWaitingRoom = 14,  // not read
  kMovedToMeetingRoom = 15,  // not read
  kDismissCompleted = 23,    // not read
  kJoinConfirmed = 33,       // {subscriber_token: uint64}, echoed from kCheckNewJoin; priority
  kJoinCancelled = 34,       // not read
};

constexpr Id ModelOf(Call) { return kInMeeting; }
constexpr Id ModelOf(Event) { return kInMeeting; }

}  // namespace models::in_meeting
