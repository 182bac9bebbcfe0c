/*
 * Sends requests about immersive mode, the info bar and dock windows to the models that handle
 * them. Immersive mode and info bar requests go through Post() to the event bus, while dock
 * windows are addressed directly in their own model. None of the functions returns a result, so
 * callers do not learn whether a request was carried out.
 */
#include "module_api/utils/in_meeting/layout/window_requests.h"

#include <utility>

#include "framework/models/dock_windows.h"
#include "framework/models/event_bus.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo_common::utils::inmeeting {
namespace {

namespace event_bus = models::event_bus;

// The request is taken by value, so adding the event id does not alter the caller's data. The id
// is set last and replaces a field of the same name. Events without further fields can leave the
// request out.
void Post(event_bus::Event event, Variant request = {}) {
  request.Set("event_id", event);
  CallModel(event_bus::kSendEvent, request);
}

}  // namespace

void HandleEventBusForMeetingRequestEnterImmersiveMode(bool delay, const Variant* extra) {
  Variant request = VariantMap{{"delay", delay}};
  // The type is copied only if it was given, so a missing type stays distinguishable from type 0.
  if (extra && extra->Has("type")) request.Set("type", extra->GetUint32("type"));
  Post(event_bus::kRequestEnterImmersiveMode, std::move(request));
}

void HandleEventBusForMeetingRequestLeaveImmersiveMode(bool request_with_no_timer, bool request_with_delay) {
  Post(event_bus::kRequestLeaveImmersiveMode,
       VariantMap{{"request_with_no_timer", request_with_no_timer}, {"request_with_delay", request_with_delay}});
}

// The reason goes into the log only and is not part of the request. No extra data is passed, so
// the request carries no type.
void HandleEventBusForMeetingRoomoraRequestEnterImmersiveMode(std::string reason, bool delay) {
  VELMO_LOG(Trace) << "reason:" << reason << " delay:" << delay;
  HandleEventBusForMeetingRequestEnterImmersiveMode(delay, /*extra=*/nullptr);
}

void HandleEventBusForMeetingRoomoraRequestLeaveImmersiveMode(std::string reason, bool request_with_no_timer,
                                                              bool request_with_delay) {
  VELMO_LOG(Trace) << "reason:" << reason << " request_with_no_timer:" << request_with_no_timer
                   << " request_with_delay:" << request_with_delay;
  HandleEventBusForMeetingRequestLeaveImmersiveMode(request_with_no_timer, request_with_delay);
}

// The parameter is ignored, and the event goes out without additional fields.
void HandleEventBusForMeetingRequestHideMeetingInfoTopBar(const Variant*) { Post(event_bus::kRequestHideInfoTopBar); }
void HandleEventBusForMeetingRequestShowMeetingInfoTopBar() { Post(event_bus::kRequestShowInfoTopBar); }

// Disposing and popping send the same single field and differ only in the model function they
// call.
void MeetingDockWndDisposeWnd(velmo::MeetingDockWnd::WndType type) {
  CallModel(models::dock_windows::kDisposeWindow, VariantMap{{"wnd_type", type}});
}

void MeetingDockWndPopDock(velmo::MeetingDockWnd::WndType type) {
  CallModel(models::dock_windows::kPopWindow, VariantMap{{"wnd_type", type}});
}

}  // namespace velmo_common::utils::inmeeting
