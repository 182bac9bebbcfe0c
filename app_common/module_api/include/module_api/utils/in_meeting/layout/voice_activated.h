#pragma once

#include "framework/model.h"
#include "module_api/export.h"
#include "module_api/utils/in_meeting/layout/window_type.h"
#include "velmosdk/client_types.h"

// Queries the voice-activated view, which shows the active speaker beside a small user list, either in the meeting
// window or in a floating mini window. A query returns false or 0 if its model is missing. Main thread only.
namespace velmo_common::utils::voiceactivated {

// ---- State ----

VELMO_EXPORT bool GetVoiceActivatedEnable();
VELMO_EXPORT velmo::VoiceActivated::VoiceActivatedState GetVoiceActivatedState(
    velmo::InMeetingWindow::WindowType window);
VELMO_EXPORT velmo::InMeeting::VoiceActivated::FloatMode GetFloatMode();
VELMO_EXPORT bool IsFloatWndVisible();

// These are the same as their namesakes in the namespace `inmeeting`.
VELMO_EXPORT bool IsBigViewLocked(velmo::InMeetingWindow::WindowType window);
VELMO_EXPORT bool BigViewIsScreen(velmo::InMeetingWindow::WindowType window);
VELMO_EXPORT bool SmallViewIsScreen(velmo::InMeetingWindow::WindowType window);
VELMO_EXPORT framework::Model* ModelForWindowType(velmo::InMeetingWindow::WindowType window);

// ---- Metrics of the user list ----

VELMO_EXPORT unsigned int GetPerGridDefaultWidthForUserList();
VELMO_EXPORT unsigned int GetPerGridDefaultHeightForUserList();
VELMO_EXPORT unsigned int GetMarginLeftForUserList();
VELMO_EXPORT unsigned int GetMarginRightForUserList();
VELMO_EXPORT unsigned int GetMarginTopForUserList();
VELMO_EXPORT unsigned int GetMarginBottomForUserList();
VELMO_EXPORT unsigned int GetSpaceFromGridToGridForUserList();
VELMO_EXPORT unsigned int GetRowCountMaxForUserList();
VELMO_EXPORT unsigned int GetColumnCountMaxForUserList();

// ---- Metrics of the windows ----

VELMO_EXPORT unsigned int GetHeightMaxForVoiceActivated();
VELMO_EXPORT unsigned int GetWidthMaxForVoiceActivated();
VELMO_EXPORT unsigned int GetHeightMaxForFloatMiniWnd();
VELMO_EXPORT unsigned int GetWidthMaxForFloatMiniWnd();
VELMO_EXPORT unsigned int GetHeightMinForFloatMiniWnd();
VELMO_EXPORT unsigned int GetDefaultHeightForToolbar();

}  // namespace velmo_common::utils::voiceactivated
