#pragma once

#include "framework/models/ids.h"

// Both functions fire the event named by "event_id" synchronously. The caller's parameter itself becomes the payload.
namespace models::event_bus {

enum Call : int {
  kSendEvent = 1,         // {event_id: int32, the event's own keys} -> written into the parameter by the event's
                          // subscribers, inside the call
  kSendMeetingEvent = 2,  // {event_id: int32, the event's own keys} -> written into the parameter by the event's
                          // subscribers, inside the call
};

enum Event : int {
  // {can_enter_immersive_mode: bool}. A priority subscriber vetoes it by writing can_enter_immersive_mode: false and
  // reason: string into the payload. Ordinary subscribers are called only if there is no veto; they ignore the payload
  // and treat the mode as entered.
  kEnterImmersiveMode = 10,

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
