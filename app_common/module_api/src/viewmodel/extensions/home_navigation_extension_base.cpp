#include "module_api/viewmodel/extensions/home_navigation_extension_base.h"

#include "framework/models/event_bus.h"
#include "framework/models/in_meeting.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/in_meeting/in_meeting_state.h"
#include "module_api/utils/join/join.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;
using Navigation = HomeNavigationExtensionBase;

}  // namespace

Navigation::HomeNavigationExtensionBase() = default;
Navigation::~HomeNavigationExtensionBase() = default;

void Navigation::OnUninit() {
  room_events_.Drop();
  ModuleExtension::OnUninit();
}

void Navigation::UpdateItemStatusByRoomStatus(bool in_meeting) {}

void Navigation::SubscribeRoomEvent() {
  room_events_.Subscribe({
      {models::in_meeting::kLeaveCompleted, Handler(this, &Navigation::OnEventLeaveComplete)},
      {models::in_meeting::kJoinCompleted, Handler(this, &Navigation::OnEventJoinComplete)},
      {models::in_meeting::kMovedToMeetingRoom,
       [this](const Variant*) { UpdateItemStatusByRoomStatus(/*in_meeting=*/true); }},
      {models::in_meeting::kDismissCompleted, Handler(this, &Navigation::OnEventDismissComplete)},
      {models::event_bus::kDismissMeetingView, Handler(this, &Navigation::OnEventDismissMeetingView)},
  });
}

bool Navigation::InmeetingState() { return inmeeting::IsInMeeting(/*include_joining=*/false); }

void Navigation::OnEventJoinComplete(const Variant* payload) {
  if (!payload || !payload->IsMap()) return;
  const int result = payload->GetInt32("result");
  VELMO_LOG(Trace) << "result:" << result;
  if (result == 0) UpdateItemStatusByRoomStatus(/*in_meeting=*/true);
}

void Navigation::OnEventLeaveComplete(const Variant* payload) {
  VELMO_LOG(Trace) << "";
  UpdateItemStatusWhenLeaveMeetingIfNeeded();
}

void Navigation::OnEventDismissComplete(const Variant* payload) { UpdateItemStatusWhenLeaveMeetingIfNeeded(); }

void Navigation::OnEventDismissMeetingView(const Variant* payload) {
  UpdateItemStatusByRoomStatus(/*in_meeting=*/false);
  VELMO_LOG(Trace) << "meeting view dismiss";
}

void Navigation::UpdateItemStatusWhenLeaveMeetingIfNeeded() {
  if (join::IsRoomSwitching()) {
    VELMO_LOG(Trace) << "is room switch";
    return;
  }
  UpdateItemStatusByRoomStatus(/*in_meeting=*/false);
}

}  // namespace velmo
