#pragma once

#include "framework/models/ids.h"

namespace models::multi_join_identify {

enum Call : int {
  kGetUserScene = 7362693,                 // {user_id: string, media_state_type: int32} -> {user_scene: uint64}
  kIsOtherInstanceOpenDevice = 207013204,  // {user_id: string, media_state_type, instance_type: int32} ->
                                           // {is_other_instance_open_device: bool}
  kIsSameInstance = 328112175,             // {user_id: string, media_state_type, instance_type: int32} ->
                                           // {is_same_instance_by_userid: bool}
  kGetAvUserId = 389610443,                // {user_id: string, media_state_type: int32} -> {av_user_id: string}
  kGetMediaStates = 535713918,             // a user record (map) -> {device_X, user_X: {enable: bool}} for each X of
                                           // audio_device_connect, audio_on, video_on, audio_share_on, web_share_on,
                                           // video_device, screen_on
  kIsMultiJoinMode = 805069389,            // {user_id: string} -> {is_multi_join_mode: bool}
};

constexpr Id ModelOf(Call) { return kMultiJoinIdentify; }

}  // namespace models::multi_join_identify
