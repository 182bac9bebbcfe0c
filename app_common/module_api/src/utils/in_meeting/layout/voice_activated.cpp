/*
 * Gives access to the state of the voice activated view, its floating window and the measurements
 * for arranging its tiles. Enablement and state come from the voice activation model, while the
 * float mode, visibility and measurements come from the view model. Questions about what the big
 * and small views show are passed on to the in-meeting window functions. No value is kept here, so
 * callers see the models' current answers.
 */
#include "module_api/utils/in_meeting/layout/voice_activated.h"

#include <cstdint>

#include "framework/models/voice_activated_view.h"
#include "framework/models/voice_activation.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/in_meeting/layout/in_meeting_window.h"

namespace velmo_common::utils::voiceactivated {
namespace {

namespace activation = models::voice_activation;
namespace view = models::voice_activated_view;
using velmo::InMeeting::VoiceActivated::FloatMode;
using velmo::InMeetingWindow::WindowType;
using velmo::VoiceActivated::VoiceActivatedState;

// Common path for the measurements: each public getter only chooses the model function, and the
// answer is read as an unsigned 32-bit value.
unsigned int ReadMetric(view::Call function) { return ReadModelAnswer<uint32_t>(function); }

}  // namespace

bool GetVoiceActivatedEnable() { return ReadModelAnswer<Variant>(activation::kGetEnable).GetBoolean("enable"); }

// The state belongs to a window, so the window type travels with the request. The number in the
// "state" field is cast without a range check, so it has to match the values of
// VoiceActivatedState.
VoiceActivatedState GetVoiceActivatedState(WindowType window) {
  const auto answer = ReadModelAnswer<Variant>(activation::kGetState, {}, VariantMap{{"window_type", window}});
  return static_cast<VoiceActivatedState>(answer.GetInt32("state"));
}

FloatMode GetFloatMode() { return static_cast<FloatMode>(ReadModelMap(view::kGetFloatMode).GetInt32("mode")); }
// The call's boolean result is the answer here, whereas GetFloatMode() reads a field from a
// returned map.
bool IsFloatWndVisible() { return CallModel(view::kIsFloatWindowVisible); }

// This and the next three functions only forward, so both namespaces give the same answer for a
// window.
bool IsBigViewLocked(WindowType window) { return inmeeting::IsBigViewLocked(window); }
bool BigViewIsScreen(WindowType window) { return inmeeting::BigViewIsScreen(window); }
bool SmallViewIsScreen(WindowType window) { return inmeeting::SmallViewIsScreen(window); }
framework::Model* ModelForWindowType(WindowType window) { return inmeeting::ModelForWindowType(window); }

// The getters from here on read one measurement per call. Code that computes a layout from several
// of them makes separate model calls, so it should fetch them again after a change instead of
// mixing old and new values.
unsigned int GetPerGridDefaultWidthForUserList() { return ReadMetric(view::kGetGridDefaultWidth); }
unsigned int GetPerGridDefaultHeightForUserList() { return ReadMetric(view::kGetGridDefaultHeight); }
unsigned int GetMarginLeftForUserList() { return ReadMetric(view::kGetMarginLeft); }
unsigned int GetMarginRightForUserList() { return ReadMetric(view::kGetMarginRight); }
unsigned int GetMarginTopForUserList() { return ReadMetric(view::kGetMarginTop); }
unsigned int GetMarginBottomForUserList() { return ReadMetric(view::kGetMarginBottom); }
unsigned int GetSpaceFromGridToGridForUserList() { return ReadMetric(view::kGetGridSpace); }
unsigned int GetRowCountMaxForUserList() { return ReadMetric(view::kGetRowCountMax); }
unsigned int GetColumnCountMaxForUserList() { return ReadMetric(view::kGetColumnCountMax); }

unsigned int GetHeightMaxForVoiceActivated() { return ReadMetric(view::kGetHeightMax); }
unsigned int GetWidthMaxForVoiceActivated() { return ReadMetric(view::kGetWidthMax); }
unsigned int GetHeightMaxForFloatMiniWnd() { return ReadMetric(view::kGetMiniWindowHeightMax); }
unsigned int GetWidthMaxForFloatMiniWnd() { return ReadMetric(view::kGetMiniWindowWidthMax); }
unsigned int GetHeightMinForFloatMiniWnd() { return ReadMetric(view::kGetMiniWindowHeightMin); }
unsigned int GetDefaultHeightForToolbar() { return ReadMetric(view::kGetToolbarDefaultHeight); }

}  // namespace velmo_common::utils::voiceactivated
