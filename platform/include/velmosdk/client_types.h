#pragma once

#include <cstdint>

// Types of the client's other modules that stand in signatures of the library. Their values belong to the module that
// owns them; the library passes them on. As in velmosdk/types.h, an enumeration may hold numbers that have no
// enumerator here.

namespace velmo {

namespace AppTheme {
enum AppThemeType : int32_t { kAppThemeTypeLight = 1, kAppThemeTypeDark = 2 };
}

namespace ControllerMemberManger {  // so spelt
enum ActionType : int32_t {};
}

namespace InMeeting {
namespace Message {
enum MessageType : int32_t {};
}
namespace Notification {
enum NotificationType : int32_t { kNotificationTypeCard = 1 };
enum NotificationIcon : int32_t { kNotificationIconNone = 0, kNotificationIconUrl = 2 };
}  // namespace Notification
namespace NotificationCenter {
enum NotificationType : int32_t {};
enum NotificationStatus : int32_t {};
}  // namespace NotificationCenter
namespace VoiceActivated {
enum FloatMode : int32_t {};
}
}  // namespace InMeeting

namespace Main {
enum HomeUISizeMode : uint32_t { kHomeUISizeModeNarrow = 0, kHomeUISizeModeWide = 1 };
}

namespace MediaPerspective {
enum SwitchTabType : int32_t {};  // 101: a mirrored preview is not drawn mirrored
}

namespace MeetingDockWnd {
enum WndState : int32_t {};
}

namespace Members {
enum UserType : int32_t {  // kind of an entry of the members model; top byte of its user index
  kUserTypeNone = 0,
  kUserTypeMeeting = 1,
  kUserTypeInvited = 3,  // 2 also occurs
};
enum UserStatus : int32_t {
  kUserStatusInMeeting = 0,
  kUserStatusInvited = 1,  // 2: status of an entry of type 2
};
enum MembersEvent : int32_t {
  kMembersEventAdded = 1,
  kMembersEventUpdated = 2,
  kMembersEventRemoved = 3,
  kMembersEventWaitingAdded = 45,
  kMembersEventWaitingUpdated = 46,
  kMembersEventWaitingRemoved = 47,
  kMembersEventRefreshed = 65,  // as kMembersEventUpdated
};
}  // namespace Members

namespace Premeeting {
enum Weekday : int32_t {
  kWeekdaySunday = 1,
  kWeekdayMonday,
  kWeekdayTuesday,
  kWeekdayWednesday,
  kWeekdayThursday,
  kWeekdayFriday,
  kWeekdaySaturday
};
}

namespace PresenterVideoList {
enum Type : int32_t {};  // 0 and 1 are told apart
}

namespace PrivateChatAuthority {
enum AllowChatPolicy : uint32_t {
};  // 1 to 10 have a meaning; 1 and 3: no private messages, 2: only to host and co-host
enum AllowChatWaitingRoom : int32_t {};
}  // namespace PrivateChatAuthority

namespace Schedule {
enum InviteImportType : int32_t {};
enum InviteUserType : int32_t { kInviteUserTypeHost = 1, kInviteUserTypeInvitee = 2 };
}  // namespace Schedule

namespace ScheduleSelect {
enum ScheduleMeetingType : uint32_t {};  // 0 when nothing is set
}

namespace SecurityControl {
enum ControlItem : int32_t { kControlItemChat = 3 };
}

namespace SwitchDefaultLayout {
enum LayoutId : int32_t {};  // 2 to 6: presenter layouts
}

namespace Video {
enum VideoModeType : int32_t {};  // 0, 1 and 2 choose the size rule of the same number
}

namespace VoiceActivated {
enum VoiceActivatedState : int32_t {};  // 0 when nothing is known
}

namespace WindowState {
enum StateType : int32_t {};
}

}  // namespace velmo

enum PendantPayGuideAlertFromType : int32_t {};  // without a namespace; only 0 is used
