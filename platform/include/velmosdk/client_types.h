#pragma once

#include <cstdint>

// Types of the client's other modules that appear in the library's signatures. Those modules define the values, and the
// library mostly just forwards them. An enumeration may hold values that have no enumerator here.

namespace velmo {

namespace AppTheme {
enum AppThemeType : int32_t { kAppThemeTypeLight = 1, kAppThemeTypeDark = 2 };
}

namespace ControllerMemberManger {  // Misspelled in the client.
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
enum SwitchTabType : int32_t {};  // The value 101 turns off the preview's mirroring.
}

namespace MeetingDockWnd {
enum WndState : int32_t {};
}

namespace Members {

// The type of an entry in the members model. It is also the top byte of the entry's user index.
enum UserType : int32_t {
  kUserTypeNone = 0,
  kUserTypeMeeting = 1,
  kUserTypeInvited = 3,  // The value 2 also occurs.
};

enum UserStatus : int32_t {
  kUserStatusInMeeting = 0,
  kUserStatusInvited = 1,  // Entries of user type 2 have status 2.
};
enum MembersEvent : int32_t {
  kMembersEventAdded = 1,
  kMembersEventUpdated = 2,
  kMembersEventRemoved = 3,
  kMembersEventWaitingAdded = 45,
  kMembersEventWaitingUpdated = 46,
  kMembersEventWaitingRemoved = 47,
  kMembersEventRefreshed = 65,  // Handled like kMembersEventUpdated.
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
enum Type : int32_t {};  // The library distinguishes 0 and 1.
}

namespace PrivateChatAuthority {

// 0 if unknown, otherwise 1 to 10. All but 0 and 4 restrict private messages: 2 and 6 allow them only to hosts and
// co-hosts, and the others forbid them. With 3, 7 and 10, only hosts and co-hosts may write at all.
enum AllowChatPolicy : uint32_t {};

enum AllowChatWaitingRoom : int32_t {};
}  // namespace PrivateChatAuthority

namespace Schedule {
enum InviteImportType : int32_t {};
enum InviteUserType : int32_t { kInviteUserTypeHost = 1, kInviteUserTypeInvitee = 2 };
}  // namespace Schedule

namespace ScheduleSelect {
enum ScheduleMeetingType : uint32_t {};  // 0 if not set.
}

namespace SecurityControl {
enum ControlItem : int32_t { kControlItemChat = 3 };
}

namespace SwitchDefaultLayout {
enum LayoutId : int32_t {};  // 2 to 6 are presenter layouts.
}

namespace Video {
enum VideoModeType : int32_t {};  // 0, 1 and 2 select the size rule with that number.
}

namespace VoiceActivated {
enum VoiceActivatedState : int32_t {};  // 0 if unknown.
}

namespace WindowState {
enum StateType : int32_t {};
}

}  // namespace velmo

enum PendantPayGuideAlertFromType : int32_t {};  // Only 0 is used.
