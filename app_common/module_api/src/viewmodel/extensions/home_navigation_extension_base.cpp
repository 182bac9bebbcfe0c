/*
 * Keeps a home navigation item in step with whether the user is in a meeting. SubscribeRoomEvent
 * connects the room events to handlers that report true or false to UpdateItemStatusByRoomStatus,
 * which has an empty body in this class. OnUninit ends the subscription.
 */
#include "module_api/viewmodel/extensions/home_navigation_extension_base.h"

#include "framework/models/event_bus.h"
#include "framework/models/in_meeting.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "module_api/utils/join/join.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;

}  // namespace

HomeNavigationExtensionBase::HomeNavigationExtensionBase() = default;
HomeNavigationExtensionBase::~HomeNavigationExtensionBase() = default;

void HomeNavigationExtensionBase::OnUninit() {
  // Drop the events before the base class shuts down, so that no handler runs on a half-closed
  // extension.
  room_events_.Drop();
  ModuleExtension::OnUninit();
}

void HomeNavigationExtensionBase::UpdateItemStatusByRoomStatus(bool in_meeting) {}

// The constructor does not subscribe, so the item follows the meeting state only after this call.
void HomeNavigationExtensionBase::SubscribeRoomEvent() {
  using Self = HomeNavigationExtensionBase;
  room_events_.Subscribe({
      {models::in_meeting::kLeaveCompleted, Handler(this, &Self::OnEventLeaveComplete)},
      {models::in_meeting::kJoinCompleted, Handler(this, &Self::OnEventJoinComplete)},
      {models::in_meeting::kMovedToMeetingRoom,
       [this](const Variant*) { UpdateItemStatusByRoomStatus(/*in_meeting=*/true); }},
      {models::in_meeting::kDismissCompleted, Handler(this, &Self::OnEventDismissComplete)},
      {models::event_bus::kDismissMeetingView, Handler(this, &Self::OnEventDismissMeetingView)},
  });
}

// A join in progress does not count as being in a meeting, in line with OnEventJoinComplete, which
// waits for the result.
bool HomeNavigationExtensionBase::InmeetingState() { return inmeeting::IsInMeeting(/*include_joining=*/false); }

void HomeNavigationExtensionBase::OnEventJoinComplete(const Variant* payload) {
  if (!payload || !payload->IsMap()) return;
  const int result = payload->GetInt32("result");
  VELMO_LOG(Trace) << "result:" << result;
  // Only a result of 0 is a successful join. After a failed one the item keeps its status.
  if (result == 0) UpdateItemStatusByRoomStatus(/*in_meeting=*/true);
}

void HomeNavigationExtensionBase::OnEventLeaveComplete(const Variant* payload) {
  VELMO_LOG(Trace) << "";
  UpdateItemStatusWhenLeaveMeetingIfNeeded();
}

void HomeNavigationExtensionBase::OnEventDismissComplete(const Variant* payload) {
  UpdateItemStatusWhenLeaveMeetingIfNeeded();
}

void HomeNavigationExtensionBase::OnEventDismissMeetingView(const Variant* payload) {
  // Unlike the leave and dismiss events, this one resets the item even during a room switch.
  UpdateItemStatusByRoomStatus(/*in_meeting=*/false);
  VELMO_LOG(Trace) << "meeting view dismiss";
}

void HomeNavigationExtensionBase::UpdateItemStatusWhenLeaveMeetingIfNeeded() {
  // A switch between rooms also leaves a room, but the user is about to be in the next one.
  // Resetting the item here would show the user as outside a meeting in between.
  if (join::IsRoomSwitching()) {
    VELMO_LOG(Trace) << "is room switch";
    return;
  }
  UpdateItemStatusByRoomStatus(/*in_meeting=*/false);
}

}  // namespace velmo
