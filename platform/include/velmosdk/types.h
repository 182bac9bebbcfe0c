#pragma once

#include <cstdint>
#include <string>
#include <vector>

// Enumerations and small records of the client's SDK.
//
// An enumeration may hold values that have no enumerator here, such as static_cast<RoleType>(5). To use such a value as
// a case label, switch on static_cast<int32_t>(value).

namespace velmosdk {

// ---- People and meetings ----

// A role in a webinar. 4, 5 and 6 are panelists. 3 also occurs, and is neither a panelist nor a role named here.
enum RoleType : int32_t {
  kRoleTypeNone = 0,
  kRoleTypeHost = 1,
  kRoleTypeCoHost = 2,
  kRoleTypeAttendee = 7,
};

enum InMeetingUserInvisible : int32_t {};  // Flags for reasons to hide a user. 0 selects every user.
enum InstanceType : int32_t {};            // The kind of client.
enum kMeetingType : int32_t {
  kMeetingTypeOneTime = 0,
  kMeetingTypeRecurring = 1,
  kMeetingTypePrivate = 2,
  kMeetingTypeCast = 4,
};
enum kPstnInStatus : int32_t {};                     // 1, 3 and 4 mean no dial-in.
enum SessionState : int32_t {};                      // The state of a collaboration, or 0 if unknown.
enum LayoutType : int32_t {};                        // 0 if not set. Differs from a meeting window's layout type.
enum PresenterLayoutStyle : int32_t {};              // 1 to 4, or 0 for none.
enum MsgChannelOpenConfigDirectedType : int32_t {};  // 0 means off.
enum MsgChannelOpenConfigNotifyType : int32_t {};    // 0 means off.

// ---- Joining, leaving, inviting ----

struct MeetingJoinResult {
  enum Step : int32_t {};  // 0 to 3
};
enum JoinMeetingReason : int32_t {};       // 1001, 1002 and 1003 have their own titles.
enum LeaveMeetingReasonCode : int32_t {};  // The library sends 1, 13, 24 and 1002.
enum InviteStatusType : int32_t {};        // The library checks for 1, 2, 3, 4, 6, 7, 12, 13 and 10202.
enum InviteStrategy : int32_t {};          // The library checks for 5 and 7.

// ---- Audio ----

enum AudioConnectMode : int32_t {
  kAudioConnectModeNone = 0,
  kAudioConnectModeComputer = 1,
  kAudioConnectModeTelephone = 2,
};
enum AudioSystemEffectMode : int32_t {};  // 2 if the query fails.
enum AudioNsLevelType : int32_t {};       // 0 to 4; 3 if the query fails.
enum LastMicOnState : int32_t {};         // 0 if the query fails.

// ---- Recurring meetings ----

enum kRecurringType : int32_t {
  kRecurringTypeNone = -1,
  kRecurringTypeDay = 0,
  kRecurringTypeWorkday = 1,  // Monday to Friday.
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
  kRecurringCustomMonthTypeDate = 0,  // By day of the month.
  kRecurringCustomMonthTypeWeek = 1,  // By week of the month and weekday.
};
enum kUntilType : int32_t {
  kUntilTypeDate = 0,
  kUntilTypeTimes = 1,
};

// The recurrence types of Teamly's calendar. 6 is not used.
enum kTeamlyRecurringType : int32_t {
  kTeamlyRecurringTypeNone = 0,
  kTeamlyRecurringTypeDay = 1,
  kTeamlyRecurringTypeWorkday = 2,
  kTeamlyRecurringTypeWeek = 3,
  kTeamlyRecurringTypeTwoWeeks = 4,
  kTeamlyRecurringTypeMonth = 5,
  kTeamlyRecurringTypeCustom = 7,
};

// ---- Result codes and login ----

// Result codes, also used for the "auth_result" of the authorization model. These occur without an enumerator:
//
//   5013                                 the URL that launched the client is ignored
//   5014                                 no message is shown
//   5005, 5016, 5018, 5019, 5020, 5031   reconnecting may help
//   5008, 5100 to 5299                   network errors; reconnecting may help
//   -2000999 to -2000000                 the server supplies the message
//   -1012                                logged in elsewhere; set by the library itself
enum SDKError : int32_t {
  kSDKResultSuccess = 0,
  kSDKResultSecurityRisk = 4016,
  kSDKResultPasswordChanged = 4017,
  kSDKResultDeviceRemoved = 4022,
  kSDKResultAppNotAuthorized = 5000,
  kSDKResultTokenIllegal = 5015,
  kSDKResultTokenExpired = 5017,        // 5032 means the same.
  kSDKResultLoginToast = 5022,          // Shown as a toast.
  kSDKResultKickOutPreConfirm = 5039,   // Login waits until the user agrees to log out the other device.
  kSDKResultAccountDisabled = -521000,  // -521001, -51008 and 6016 are variants of it.
  kSDKResultPlanExpired = -521002,
  kSDKResultVerifyAccount = -20028,  // An account-safety verification is required.
};

// The "auth_state" of the authorization model. 0, 3, 4 and 7 mean that a login is in progress.
enum AuthState : int32_t {
  kAuthStateNone = 1,
  kAuthStateAuthorized = 2,
  kAuthStateFailed = 5,
  kAuthStateFailedToo = 6,  // A second failure state.
  kAuthStateCancelled = 8,
};

// The "auth_type" of the authorization model.
enum AuthType : int32_t {
  kAuthTypeUser = 1,
  kAuthTypeVisitor = 2,
};

// ---- Records that the library only converts ----

struct InviteeInfo {
  std::string invite_id, app_id, app_uid, phone_number, nickname, dial_string, open_id;
  uint32_t device_type = 0, cluster_id = 0;
  uint32_t user_type = 0;  // 1 is an account, 2 a telephone number.
  int32_t associate_type = 0, call_type = 0;
  bool from_dialpad = false;
};

struct MeetingShareContent {
  std::vector<std::string> general_texts;
};

struct MessageDetailButton {
  bool url_need_param = false;  // Whether the common URL parameters must be added to `url`.
  int64_t action_type = 0;
  std::string type;  // "confirm", "cancel" or another word.
  std::string text, url;
};
struct MessageDetailDialog {
  int64_t type = 0;  // 1 is a toast.
  std::string title, content;
  std::vector<MessageDetailButton> buttons;  // In display order.
};

// A message from the server to the user.
struct MessageDetailResult {
  int32_t error_code = 0;
  MessageDetailDialog dialog;
};

}  // namespace velmosdk

namespace velmosdkdef {
enum BreakoutRoomMultilDeviceSyncType : int32_t {
  kBreakoutRoomSyncReturnToMain = 6,
};
}
