#pragma once

#include "framework/models/ids.h"

namespace models::in_meeting_video {

enum Call : int {
  kKeepsCameraPreviewOn = 3,     // -> bool
  kGetUsers = 25,                // -> {user_info_list: pointer to an array of user records}
  kGetStreams = 26,              // -> {stream_info_map: {stream id: {stream_id: string, instance_id: int32,
                                 // support_small_video_stream: bool}}}
  kGetStreamCounts = 27,         // -> {up_video_stream_count, down_video_stream_count, up_screen_stream_count,
                                 // down_screen_stream_count: int32}
  kGetHighestPriorityUser = 35,  // the caller's value -> {user_index: pointer to a user record}
  kGetFirstPageUsers = 36,       // -> {user_info_list: pointer to an array of user records}
  kGetCameraException = 42,      // -> {device_id: string, device_state, error_type: int32}; false = none
  kRetryCamera = 43,             // payload of event kCameraException
  kCameraExceptionHandled = 44,  // payload of event kCameraException
  kGetCameraState = 45,          // -> {device_id: string, device_state, error_type: int32}
  kReportCameraException = 46,   // payload of event kCameraException, device_state 1 -> none; doesn't fire
                                 // kCameraException, the caller handles it itself
  kGetVisibleUsers = 47,         // -> {user_info_list: pointer to an array of user records}
  kGetUsersToHide = 48,          // -> {user_info_list: pointer to an array of user records}
  kIsUserVisible = 49,           // a user record (map) -> the call's bool
  kReportCameraAccess = 51,      // {from: string, is_camera_access: bool}
  kGetRawUsers = 55,             // -> {user_info_list: pointer to an array of user records}
};

enum Event : int {
  kVideoSourceChanged = 7,   // not read
  kCameraException = 37,     // {device_id: string, device_state, error_type: int32 (0 = resolved), user_trigger: bool}
  kCameraAccessResult = 41,  // {is_camera_access: bool, from: string}
};

constexpr Id ModelOf(Call) { return kInMeetingVideo; }
constexpr Id ModelOf(Event) { return kInMeetingVideo; }

}  // namespace models::in_meeting_video
