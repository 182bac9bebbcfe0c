#pragma once

#include "framework/view_model.h"
#include "module_api/utils/foundation/variant.h"

// The meeting shrunk into a small floating window (picture in picture), and the floating window with sound and video
// that the client may show before and in a meeting ("AV pip"). Main looper.
namespace velmo_common::utils::pip {

bool IsInPipMode();  // the meeting is shrunk now

// ---- May it be offered? ----

bool IsSupportPip();  // always true
bool IsPipEnable();
bool IsPipEnhanceEnable();
bool IsPipBackgroundUpstreamEnable();
bool IsPipBtnShowInTop();
bool IsPipSwitchToHome();
bool IsAutoEnterPipEnable();  // the meeting shrinks by itself, unless the user doesn't want it or it only shares a
                              // screen

// ---- AV pip ----

bool IsAVPipEnable();
bool IsAVPipBeforeMeetingEnable();
bool IsAVPipInMeetingEnable();  // not while the user shares the screen, unless it is a whiteboard

bool IsAVPipPrepared();
bool IsAVPipWillStartOrStarted();
bool IsAVPipWillStopOrStopped();

// ---- From the running meeting to another one; `meeting` is its item and may be null ----

bool IsAllowSwitchAllMeeting();  // always true
// The question whether to switch. The caller adds what follows the answer, and shows it.
void BuildSwitchAlert(framework::UIViewModel::AlertBuilder* alert, const Variant* meeting);
bool SwitchToMeeting(const Variant* meeting);  // false: it can't be done

}  // namespace velmo_common::utils::pip
