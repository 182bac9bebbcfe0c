#pragma once

#include "framework/models/ids.h"

namespace models::login {

enum Call : int {
  kRefreshIdentities = 35,             // the result of kGetIdentities
  kGetIdentities = 36,                 // -> {can_change_identity: bool, login_type, corps_number: int64,
                                       // org_button_type: int32, create_org_limit_tip: string, corp_detail: array of
                                       // {corp_id, red_dot_app_id, app_uid: string, account_status_type: int32}}
  kIsPurchaseHidden = 40,              // -> the call's bool
  kCorporationJoinRejected = 49,       // P2PCall, target = subscriber key; {meeting_id: string (decimal), corp_id:
                                       // string}
  kGetAccountRole = 88,                // -> int32: 1, 2, 3 or other
  kKickOutDeclined = 96,               // {scene: 3}
  kSetActivatingAccount = 105,         // bool
  kIsActivatingAccount = 106,          // -> bool
  kCaptchaSender = 122,                // {is_setter: true, current_captcha_sender: uint64}, or {is_setter: false} ->
                                       // for is_setter false: uint64, the current sender
  kThirdAppAuthorizeSender = 124,      // {is_setter: true, current_authorize_sender: uint64}, or {is_setter: false} ->
                                       // for is_setter false: uint64, the current sender
  kGetSwitchRecord = 128,              // string: corporation id -> {auth_code, corp_id: string, identity_type: int32,
                                       // switch_scene: string (optional), further keys}; false = no such identity
  kJoinRejected = 130,                 // P2PCall, target = subscriber key; {meeting_id: string (decimal)}
  kHasSwitchAccountEntrancePro = 133,  // -> bool
};

constexpr Id ModelOf(Call) { return kLogin; }

}  // namespace models::login
