#pragma once

#include <cstdint>
#include <string>
#include <vector>

// Enumerations have a fixed width and may hold numbers that have no enumerator here: static_cast<RoleType>(5). A
// `switch` that names such a number goes over static_cast<int32_t>(value).

namespace velmosdk {

// ---- People and meetings ----

enum RoleType : int32_t {  // role in a webinar; 4, 5 and 6 are panelists, 3 is none of these
  kRoleTypeNone = 0,
  kRoleTypeHost = 1,
  kRoleTypeCoHost = 2,
  kRoleTypeAttendee = 7,
};
enum InMeetingUserInvisible : int32_t {};  // bit set of reasons to hide a user; 0 selects every user
enum InstanceType : int32_t {};            // kind of client instance
enum kMeetingType : int32_t {
  kMeetingTypeOneTime = 0,
  kMeetingTypeRecurring = 1,
  kMeetingTypePrivate = 2,
  kMeetingTypeCast = 4,
};
enum kPstnInStatus : int32_t {};                     // 1, 3 and 4: no dial-in
enum SessionState : int32_t {};                      // state of a collaboration; 0 not known
enum LayoutType : int32_t {};                        // 0 not set; not the layout type of an in-meeting window
enum PresenterLayoutStyle : int32_t {};              // 0 none, 1 to 4
enum MsgChannelOpenConfigDirectedType : int32_t {};  // 0 no
enum MsgChannelOpenConfigNotifyType : int32_t {};    // 0 no

// ---- Joining, leaving, inviting ----

struct MeetingJoinResult {
  enum Step : int32_t {};  // 0 to 3
};
enum JoinMeetingReason : int32_t {};       // 1001, 1002 and 1003 have a title of their own
enum LeaveMeetingReasonCode : int32_t {};  // 1 and 1002 are sent
enum InviteStatusType : int32_t {};        // 1, 2, 3, 4, 6, 7, 12, 13 and 10202 are tested
enum InviteStrategy : int32_t {};          // 5 and 7 are tested

// ---- Audio ----

enum AudioConnectMode : int32_t {
  kAudioConnectModeNone = 0,
  kAudioConnectModeComputer = 1,
  kAudioConnectModeTelephone = 2,
};
enum AudioSystemEffectMode : int32_t {};  // 2 stands for no answer
enum AudioNsLevelType : int32_t {};       // 0 to 4; 3 stands for no answer
enum LastMicOnState : int32_t {};         // 0 stands for no answer

// ---- Recurring meetings ----

enum kRecurringType : int32_t {
  kRecurringTypeNone = -1,
  kRecurringTypeDay = 0,
  kRecurringTypeWorkday = 1,  // Monday to Friday
  kRecurringTypeWeek = 2,
  kRecurringTypeTwoWeeks = 3,
  kRecurringTypeMonth = 4,
  kRecurringTypeCustom = 5,
};
enum kRecurringCustomFrequency : int32_t {
  kRecurringCustomFrequencyDay = 0,
  kRecurringCustomFrequencyWeek = 1,
  kRecurringCustomFrequencyMonth = 2,
};
enum kRecurringCustomMonthType : int32_t {
  kRecurringCustomMonthTypeDate = 0,  // by days of the month
  kRecurringCustomMonthTypeWeek = 1,  // by week sequence and weekday
};
enum kUntilType : int32_t {
  kUntilTypeDate = 0,
  kUntilTypeTimes = 1,
};
enum kTeamlyRecurringType : int32_t {  // the same in the enterprise messaging app's calendar; 6 is not used
  kTeamlyRecurringTypeNone = 0,
  kTeamlyRecurringTypeDay = 1,
  kTeamlyRecurringTypeWorkday = 2,
  kTeamlyRecurringTypeWeek = 3,
  kTeamlyRecurringTypeTwoWeeks = 4,
  kTeamlyRecurringTypeMonth = 5,
  kTeamlyRecurringTypeCustom = 7,
};

// ---- Result codes and login ----

// Also the "auth_result" of the login model. Without an enumerator: 5013; 5014 (nothing is shown); 5005, 5016, 5018,
// 5019, 5020, 5031 (a reconnect may help); 5008 and 5100 to 5299 (the network; a reconnect may help);
// -2000999 to -2000000 (the server describes the message). The library itself writes -1012: logged in elsewhere.
enum SDKError : int32_t {
  kSDKResultSuccess = 0,
  kSDKResultSecurityRisk = 4016,
  kSDKResultPasswordChanged = 4017,
  kSDKResultDeviceRemoved = 4022,
  kSDKResultAppNotAuthorized = 5000,
  kSDKResultTokenIllegal = 5015,
  kSDKResultTokenExpired = 5017,        // 5032 means the same
  kSDKResultLoginToast = 5022,          // told by a toast
  kSDKResultKickOutPreConfirm = 5039,   // the login waits until pushing out the other device is confirmed
  kSDKResultAccountDisabled = -521000,  // -521001, -51008 and 6016 are further forms
  kSDKResultPlanExpired = -521002,
  kSDKResultVerifyAccount = -20028,  // account-safety verification wanted
};
enum AuthState : int32_t {  // "auth_state" of the login model; 0, 3, 4 and 7: under way
  kAuthStateNone = 1,
  kAuthStateAuthorized = 2,
  kAuthStateFailed = 5,
  kAuthStateFailedToo = 6,  // a second form
  kAuthStateCancelled = 8,
};
enum AuthType : int32_t {  // "auth_type" of the login model
  kAuthTypeUser = 1,
  kAuthTypeVisitor = 2,
};

// ---- Records that the library only converts ----

struct InviteeInfo {
  std::string invite_id, app_id, app_uid, phone_number, nickname, dial_string, open_id;
  uint32_t device_type = 0, cluster_id = 0;
  uint32_t user_type = 0;  // 1 an account, 2 a telephone number
  int32_t associate_type = 0, call_type = 0;
  bool from_dialpad = false;
};

struct MeetingShareContent {
  std::vector<std::string> general_texts;
};

struct MessageDetailButton {
  bool url_need_param = false;  // the common URL parameters are to be added to url
  int64_t action_type = 0;
  std::string type;  // "confirm", "cancel" or another word
  std::string text, url;
};
struct MessageDetailDialog {
  int64_t type = 0;  // 1 a toast
  std::string title, content;
  std::vector<MessageDetailButton> buttons;  // in display order
};
struct MessageDetailResult {  // a server message for the user
  int32_t error_code = 0;
  MessageDetailDialog dialog;
};

}  // namespace velmosdk

namespace velmosdkdef {
enum BreakoutRoomMultilDeviceSyncType : int32_t {
  kBreakoutRoomSyncReturnToMain = 6,
};
}
