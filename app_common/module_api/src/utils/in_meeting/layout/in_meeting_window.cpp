/*
 * Reads and changes the views and layouts of the main and secondary meeting windows. CallWindow
 * turns the window type into a model number, so the same function number reaches either window's
 * model. ReadWindow builds on it for queries that need the result and not the call's return value.
 * The view getters in turn feed the checks for the stream type, the local user and together mode.
 */
#include "module_api/utils/in_meeting/layout/in_meeting_window.h"

#include <string>

#include "framework/models/custom_layout.h"
#include "framework/models/main_window.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/members/member_lookup.h"

namespace velmo_common::utils {
namespace {

// The secondary window's model has the same functions as the main window's.
namespace main_window = models::main_window;
using namespace velmo::InMeetingWindow;
using velmo::VideoStreamManager;

bool CallWindow(WindowType window, main_window::Call function, const Variant& parameter = Variant::Null(),
                Variant* result = nullptr) {
  return CallModelByNumber(inmeeting::ModelTypeForWindowType(window), function, parameter, result);
}

// Returns the result even if the call returns false.
Variant ReadWindow(WindowType window, main_window::Call function) {
  Variant result;
  CallWindow(window, function, Variant::Null(), &result);
  return result;
}

}  // namespace

namespace inmeetingwindow {

Variant GetBigViewForWindow(WindowType window) { return ReadWindow(window, main_window::kGetBigView); }
Variant GetSmallViewForWindow(WindowType window) { return ReadWindow(window, main_window::kGetSmallView); }

void SetBigViewForWindow(Variant* view, WindowType window) {
  // A null pointer is passed on as a null Variant, so the model is still called and nothing is
  // dereferenced.
  CallWindow(window, main_window::kSetBigView, view ? *view : Variant::Null());
}

void SetSmallViewForWindow(Variant* view, WindowType window) {
  CallWindow(window, main_window::kSetSmallView, view ? *view : Variant::Null());
}

bool IsSecondaryWindowActive() { return ReadWindow(kWindowTypeSecondary, main_window::kIsActive).AsBoolean(); }

}  // namespace inmeetingwindow

namespace inmeeting {

using inmeetingwindow::GetBigViewForWindow;
using inmeetingwindow::GetSmallViewForWindow;

// ---- Views ----

VideoStreamManager::StreamType GetBigViewStreamType(WindowType window) {
  return VideoStreamManager::GetStreamType(GetBigViewForWindow(window).GetString("stream_id"));
}

VideoStreamManager::StreamType GetSmallViewStreamType(WindowType window) {
  return VideoStreamManager::GetStreamType(GetSmallViewForWindow(window).GetString("stream_id"));
}

bool BigViewIsScreen(WindowType window) {
  return GetBigViewStreamType(window) == VideoStreamManager::kStreamTypeScreen;
}

bool SmallViewIsScreen(WindowType window) {
  return GetSmallViewStreamType(window) == VideoStreamManager::kStreamTypeScreen;
}

bool IsBigViewLocked(WindowType window) { return ReadWindow(window, main_window::kIsBigViewLocked).AsBoolean(); }

bool IsBigViewSelf(WindowType window) {
  const Variant view = GetBigViewForWindow(window);
  // The order matters: a view without `user_id` gives false even if it carries `self`, then the
  // view's own `self` decides, and the members model is searched last. For user_id "7" with self
  // false, the answer is false without a lookup.
  if (!view.Has("user_id")) return false;
  if (view.Has("self")) return view["self"].AsBoolean();
  return member::GetUserInfo(member::GetMembersModel(), view.GetString("user_id")).GetBoolean("self");
}

bool IsBigViewTogetherMode() {
  const std::string big_stream = GetBigViewForWindow(kWindowTypeMain).GetString("stream_id");
  const Variant together = ReadModelMap(models::custom_layout::kGetTogetherMode);
  const std::string together_stream = together.GetString("stream");
  const bool is_on = together.GetBoolean("is_together_mode");
  VELMO_LOG(Trace) << "together_mode: " << together_stream << ", big: " << big_stream
                   << ", is_together_mode: " << is_on;
  // Two empty stream IDs would compare equal, so the empty check keeps a view without a stream
  // from passing as together mode.
  return is_on && !together_stream.empty() && together_stream == big_stream;
}

// ---- Windows ----

bool IsFullScreen(WindowType window) { return ReadWindow(window, main_window::kIsFullScreen).AsBoolean(); }
bool GetImmersiveMode(WindowType window) { return ReadWindow(window, main_window::kIsImmersive).AsBoolean(); }
void SetImmersiveMode(WindowType window, bool on) { CallWindow(window, main_window::kSetImmersiveMode, on); }
// The call's return value is the answer here, unlike in IsFullScreen and GetImmersiveMode, which
// read the result.
bool GetInMeetingWndVisible() { return CallWindow(kWindowTypeMain, main_window::kIsVisible); }
bool IsMultiScreenEnabled() { return ReadWindow(kWindowTypeMain, main_window::kIsMultiScreenEnabled).AsBoolean(); }
// The main window's model is asked whether the secondary window exists, while
// IsSecondaryWindowActive asks the secondary window's own model.
bool IsSecondaryWindowExist() { return ReadWindow(kWindowTypeMain, main_window::kHasSecondaryWindow).AsBoolean(); }

// ---- Layouts ----

LayoutInfo GetLayoutInfo(WindowType window) {
  Variant layout;
  // A failed call gives a default LayoutInfo and ignores anything written to `layout`, in contrast
  // to ReadWindow. GetLayoutMode then returns the default mode.
  if (!CallWindow(window, main_window::kGetLayoutInfo, Variant::Null(), &layout)) return {};
  return ParseLayoutInfo(layout);
}

LayoutMode GetLayoutMode(WindowType window) { return GetLayoutInfo(window).mode; }

LayoutType GetLayoutType(WindowType window) {
  // The number is cast without translation, so the model and LayoutType have to use the same
  // numbering.
  return static_cast<LayoutType>(AskModelByNumber<int>(ModelTypeForWindowType(window), main_window::kGetLayoutType));
}

LayoutType GetMainWindowLayoutType() { return GetLayoutType(kWindowTypeMain); }
LayoutType GetSecondaryWindowLayoutType() { return GetLayoutType(kWindowTypeSecondary); }

bool IsCustomLayoutType() {
  // The secondary window's layout counts only if that window exists. If the main window is custom,
  // the secondary one is not asked about.
  return IsCustomLayoutTypeForMainWindow() || (IsSecondaryWindowExist() && IsCustomLayoutTypeForSecondaryWindow());
}

bool IsCustomLayoutTypeForMainWindow() { return GetMainWindowLayoutType() == kLayoutTypeCustom; }
bool IsCustomLayoutTypeForSecondaryWindow() { return GetSecondaryWindowLayoutType() == kLayoutTypeCustom; }

bool SetLayoutType(WindowType window, LayoutType type, LayoutSetReason reason) {
  // Type and reason travel in one map, and the return value is that of the model call.
  return CallWindow(window, main_window::kSetLayoutType, VariantMap{{"layout_type", type}, {"reason", reason}});
}

}  // namespace inmeeting
}  // namespace velmo_common::utils
