/*
 * Reduces the join state to one optional id, which both checks below compare with an id that the
 * caller remembered.
 */
#include "utils/in_meeting/main_meeting.h"

#include "module_api/utils/in_meeting/breakout/breakout_room.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "module_api/utils/join/join.h"

namespace velmo_common::utils::inmeeting {

std::optional<uint64_t> CurrentMainMeeting() {
  // Tested first, so that a room switch gives 0 even while the user counts as outside a meeting.
  if (join::IsRoomSwitching()) return 0;
  if (!IsInMeeting(/*include_joining=*/true) && !IsInWaitingRoom()) return std::nullopt;
  return breakoutroom::GetMainMeetingId();
}

bool IsStillIn(std::optional<uint64_t> main_meeting) {
  const auto current = CurrentMainMeeting();
  if (!main_meeting || !current) return main_meeting == current;
  // During a room switch, a remembered 5 meets a current 0, so only the last test lets it match.
  return *main_meeting == *current || *main_meeting == 0 || join::IsRoomSwitching();
}

bool IsInAnotherMeeting(std::optional<uint64_t> main_meeting) {
  return !IsStillIn(main_meeting) && CurrentMainMeeting().has_value();
}

}  // namespace velmo_common::utils::inmeeting
