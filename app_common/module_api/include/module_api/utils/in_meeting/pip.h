#pragma once

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Picture-in-picture (PiP) shrinks the meeting into a small floating window, so that the user can use the client and
// switch to another meeting. "AV PiP" is the form of that window with audio and video. Main thread only.
namespace velmo_common::utils::pip {

// ---- Availability ----

// These always return true.
VELMO_EXPORT bool IsSupportPip();
VELMO_EXPORT bool IsAllowSwitchAllMeeting();

// These read server switches, which default to false.
VELMO_EXPORT bool IsPipEnable();
VELMO_EXPORT bool IsAVPipEnable();
VELMO_EXPORT bool IsAVPipBeforeMeetingEnable();
VELMO_EXPORT bool IsPipEnhanceEnable();
VELMO_EXPORT bool IsPipBackgroundUpstreamEnable();
VELMO_EXPORT bool IsPipBtnShowInTop();
VELMO_EXPORT bool IsPipSwitchToHome();

// Returns false only while the user shares their screen and no whiteboard is shared.
VELMO_EXPORT bool IsAVPipInMeetingEnable();

// Returns true if both the server and the user allow it, and the meeting is not in screen-share mode.
VELMO_EXPORT bool IsAutoEnterPipEnable();

// ---- State. These return false if it is unknown. ----

VELMO_EXPORT bool IsInPipMode();
VELMO_EXPORT bool IsAVPipPrepared();
VELMO_EXPORT bool IsAVPipWillStartOrStarted();
VELMO_EXPORT bool IsAVPipWillStopOrStopped();

// ---- Switching meetings. `meeting` is a meeting item and may be null. ----

// Fills in the alert that asks whether to leave the current meeting for `meeting`. The caller adds the callback and
// shows the alert.
VELMO_EXPORT void BuildSwitchAlert(framework::UIViewModel::AlertBuilder* alert, const Variant* meeting);

// Leaves the current meeting and joins `meeting` by its code. Returns false if `meeting` is null or the switch is
// refused.
VELMO_EXPORT bool SwitchToMeeting(const Variant* meeting);

}  // namespace velmo_common::utils::pip
