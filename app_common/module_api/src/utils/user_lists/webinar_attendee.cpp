/*
 * Converts one webinar attendee of the SDK into a map with the keys of a user record. Most values
 * are read from the attendee or its identity; states such as screen sharing, local recording and
 * the host roles are fixed to false.
 */
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/meeting/nickname_avatar.h"
#include "module_api/utils/members/user_record.h"
#include "module_api/utils/user_lists/webinar_attendee_model.h"
#include "velmosdk/types.h"
#include "velmosdk/user_id.h"

namespace velmo {

using namespace velmo_common::utils;

Variant WebinarAttendeeModelBase::WebinarAttendeeToVariant(const velmosdk::IWebinarAttendee* attendee) {
  Variant user(VariantType::kMap);
  // A null attendee gives an empty map, not a null Variant. InvokeCallGetAttendeeByIndex tests for
  // null itself, so it reports a failure instead of this empty map.
  if (!attendee) {
    VELMO_LOG(Error) << "attendee is null";
    return user;
  }
  const velmosdk::IWebinarUserIdentity& identity = attendee->GetUserIdentity();
  user.Set("user_id", identity.GetUserId());
  user.Set("unique_id", identity.GetUniqueId());
  user.Set("av_user_id", attendee->GetAvUserId());
  user.Set("app_id", identity.GetAppId());
  user.Set("app_uid", identity.GetAppUid());
  user.Set("instance_id", identity.GetInstanceId());
  // There is no bot flag to read here; it follows from the instance id.
  user.Set("is_bot", identity.GetInstanceId() == member::kBotInstance);
  user.Set("user_type", identity.GetUserType());
  user.Set("device_type", identity.GetDeviceType());
  // Carries the same value as "av_user_id", so both keys must change together.
  user.Set("tiny_id", attendee->GetAvUserId());
  user.Set("nickname", attendee->GetNickname());
  user.Set("user_district", attendee->GetUserDistrict());
  user.Set("has_audio_in_device", attendee->HasAudioInDevice());
  user.Set("has_video_in_device", attendee->HasVideoInDevice());
  user.Set("audio", attendee->IsAudioOn());
  user.Set("video", attendee->IsVideoOn());
  // Repeats "video", so that both keys report the same camera state.
  user.Set("video_on", attendee->IsVideoOn());
  user.Set("screen", false);
  user.Set("handsup", false);  // Attendees use "is_raise_hand" instead.
  user.Set("is_raise_hand", attendee->IsRaiseHand());
  user.Set("raise_hand_timestamp", attendee->GetRaiseHandTimestamp());
  user.Set("is_allow_speak", attendee->IsAllowSpeak());
  user.Set("local_record_on", false);
  // A fixed value that does not reflect how the attendee is really connected.
  user.Set("audio_connect_type", velmosdk::kAudioConnectModeComputer);
  user.Set("avatar_name", GetNicknameAvatar(attendee->GetNickname()));
  user.Set("avatar_token", attendee->GetAvatarToken());
  user.Set("avatar_type", attendee->GetAvatarType());
  user.Set("role_type", velmosdk::kRoleTypeAttendee);
  // Compares with the own id at the time of the conversion; the map does not follow later changes.
  user.Set("self", velmosdk::UserIdManager::SharedInstance()->GetSelfId() == identity.GetUserId());
  user.Set("is_attendee", true);
  user.Set("host", false);
  user.Set("co_host", false);
  user.Set("is_creator", false);
  user.Set("is_forbid_chat", attendee->IsForbidChat());
  return user;
}

}  // namespace velmo
