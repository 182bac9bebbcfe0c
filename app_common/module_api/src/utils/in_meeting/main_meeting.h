#pragma once

#include <cstdint>
#include <optional>

// Lets an alert check, when it is answered, that the user is still in the meeting in which it was shown. A detach of
// its view doesn't tell, because the view may attach again in the same meeting.
//
//   const auto pressed = [raised_in = CurrentMainMeeting()](int button) {
//     if (IsStillIn(raised_in)) LeaveMeeting();
//   };
namespace velmo_common::utils::inmeeting {

// Returns the id of the meeting that the user is in or joins, or of its main meeting in a breakout room. Returns
// nullopt outside a meeting, and 0 while the client doesn't know the id or the user switches rooms.
std::optional<uint64_t> CurrentMainMeeting();

// Returns whether CurrentMainMeeting() is still `main_meeting`. If `main_meeting` is 0 or the user switches rooms,
// every meeting matches, but nullopt doesn't.
bool IsStillIn(std::optional<uint64_t> main_meeting);

// Like !IsStillIn(), but returns false if the user has only left the meeting.
bool IsInAnotherMeeting(std::optional<uint64_t> main_meeting);

}  // namespace velmo_common::utils::inmeeting
