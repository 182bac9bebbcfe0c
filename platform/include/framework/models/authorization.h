#pragma once

#include "framework/models/ids.h"

namespace models::authorization {

// kIsAuthorized, kQueryAuthData and kGetAuthState all report the login state, so a test must keep them consistent. If
// kGetAuthState has no result, the library assumes that a login is in progress. kQueryAuthData may have none until
// somebody is logged in.
enum Call : int {
  kAuthorizeAsUser = 1,  // {} -> map, not read; the outcome is event kAuthStateChanged
  kWithdrawAuthorization = 2,
  kQueryAuthData = 3,         // -> {auth_state: int32 (2 = authorized), auth_type: int32 (1 user, 2 visitor),
                              // auth_result: int32, app_id, app_uid, user_id, nickname, avatar_url: string};
                              // false = not logged in, but the result is still read
  kGetAuthResult = 4,         // -> {auth_result: int32 (0 = success), auth_message, appeal_code, server_msg,
                              // sub_token: string, time_stamp, verify_result: any, should_reconnect: bool,
                              // message_detail_dialog: map}
  kAuthorizeAsVisitor = 5,    // {} -> map, not read; the outcome is event kAuthStateChanged
  kReconnect = 6,             // -> map, not read; the outcome is event kAuthStateChanged
  kIsAuthorized = 9,          // -> the call's bool
  kGetAuthState = 10,         // -> {auth_state: int32 (1 = logged out, 2 = authorized; see velmosdk::AuthState)}
  kIsLocalRecordBarred = 18,  // -> bool
  kConfirmKickOut = 33,
  kSkipCorpRealNameVerify = 38,  // {corp_real_name_code: string}
  kVerifyPageOpened = 41,        // true
  kGetRealNameLogin = 42,        // -> {is_real_name_authorize_login: bool}
  kSetVerifyResult = 51,         // any: verify_result of kGetAuthResult
  kLoginErrorDialogTaken = 52,
};

enum Event : int {
  kAuthStateChanged = 1,           // {auth_state: int32 (2 = authorized, 5 and 6 = failed), auth_type: int32,
                                   // auth_result: int32 (in states 5 and 6)}
  kLoggedOut = 2,                  // {router_action: int64 (0 device conflict, 7 violation)}; ordinary and priority
  kNetworkBroken = 4,              // not read
  kAuthFailed = 5,                 // none, or {need_show_alert: bool (absent = true)}; priority
  kReconnected = 6,                // forwarded
  kReconnectFailed = 7,            // forwarded; priority
  kReconnecting = 8,               // forwarded
  kReconnectStopped = 9,           // forwarded
  kCorpRealNameVerify = 20,        // {corp_real_name_title_alert, corp_real_name_content_alert, verify_code: string,
                                   // is_show_skip_button: bool, the account verification's keys}; priority
  kCloseCorpRealNameAlert = 21,    // not read
  kAuthStateChangedForViews = 27,  // {auth_state: int32}
};

constexpr Id ModelOf(Call) { return kAuthorization; }
constexpr Id ModelOf(Event) { return kAuthorization; }

}  // namespace models::authorization
