#pragma once

#include "framework/models/ids.h"

// Fires the event that event_id names, with the caller's own object as payload, before the call returns.
namespace models::event_bus {

enum Call : int {
  kSendEvent = 1,         // {event_id: int32, the event's own keys} -> written into the parameter by the event's
                          // subscribers, inside the call
  kSendMeetingEvent = 2,  // {event_id: int32, the event's own keys} -> written into the parameter by the event's
                          // subscribers, inside the call
};

enum Event : int {
  kEnterImmersiveMode = 10,           // {can_enter_immersive_mode: bool}; written into the payload by priority
                                      // subscribers, who run first: can_enter_immersive_mode: false, reason: string; a
                                      // refused one never reaches the ordinary subscribers, who read nothing and take
                                      // it as entered
  kLeaveImmersiveMode = 11,           // not read
  kRequestEnterImmersiveMode = 12,    // {delay: bool, type: uint32 (optional)}
  kRequestLeaveImmersiveMode = 13,    // {request_with_no_timer, request_with_delay: bool}
  kRequestCloseCameraPreview = 17,    // {can_close_camera_preview: true}; written into the payload:
                                      // can_close_camera_preview: false, reason: string
  kRequestCloseCamera = 52,           // {can_close: true}; written into the payload: can_close: false, reason: string
  kDismissMeetingView = 96,           // not read
  kAskInterruptExceptionAlert = 125,  // {should_interrupt_alert_show: false}; written into the payload:
                                      // should_interrupt_alert_show: true
  kAudioDriverRestarted = 126,
  kOpenMicPermissionSettings = 127,
  kRequestHideInfoTopBar = 133,
  kRequestShowInfoTopBar = 134,
  kRequestShowUpgradeWindow = 141,  // {can_show: true, from_user_operation: bool}; written into the payload: can_show:
                                    // false, reason: string
};

constexpr Id ModelOf(Call) { return kEventBus; }
constexpr Id ModelOf(Event) { return kEventBus; }

}  // namespace models::event_bus
