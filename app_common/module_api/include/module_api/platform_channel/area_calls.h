#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "framework/context.h"
#include "framework/value.h"
#include "module_api/export.h"
#include "qzui/observable.h"

// Typed wrappers for the methods of the native host (see method_call.h), with one namespace for each area:
//
//   for (const auto& screen : platform_channel::screen::GetScreenInfo(view_context)) ...
//
// `view_context` identifies the calling view. Every call blocks until the host returns. If the host does not implement
// a method, the result is false, zero, null or empty. Main thread only.
namespace platform_channel {

namespace window_occlusion {

// Asks whether other windows cover the window `window_scheme`, and returns the host's result unchanged.
VELMO_EXPORT framework::Variant IsWindowOcclusion(const framework::ViewContext& view_context,
                                                  const std::string& window_scheme,
                                                  const std::vector<std::string>& exclude_window_schemes,
                                                  int edge_offset);

}  // namespace window_occlusion

namespace sharing {

VELMO_EXPORT void Send(const framework::ViewContext& view_context, const std::string& uri);

// Sends "file://" followed by `path`. The path is not URL-encoded.
VELMO_EXPORT void SendFile(const framework::ViewContext& view_context, const std::string& path);

}  // namespace sharing

namespace setting {

// Opens the system's notification settings.
VELMO_EXPORT void OpenNotification();

}  // namespace setting

namespace screen_share {

// The host defines the values.
enum class WindowPlacement : uint32_t {};

VELMO_EXPORT void ForegroundWindow(const framework::ViewContext& view_context, const uint64_t& window_id);
VELMO_EXPORT WindowPlacement GetWindowPlacement(const framework::ViewContext& view_context, const uint64_t& window_id);
VELMO_EXPORT void SetTrackerWindowHidden(const framework::ViewContext& view_context,
                                         const std::string& tracker_window_title, bool hidden);

// Makes the window titled `tracker_window_title` follow the window `tracked_window_id`.
VELMO_EXPORT void TrackWindow(const framework::ViewContext& view_context, const std::string& tracker_window_title,
                              const uint64_t& tracked_window_id);

}  // namespace screen_share

namespace screen {

struct ScreenInfo {
  std::string monitor_name;
  std::string screen_name;
  double scaling_ratio = 0;
  int32_t resolution_width = 0;
  int32_t resolution_height = 0;
  int32_t physical_width = 0;
  int32_t physical_height = 0;
  bool is_main_monitor = false;
  std::string main_new_ui_monitor_name;
  int32_t pri_available_right = 0;
  int32_t pri_available_bottom = 0;
};

// Returns the screens in the host's order. Fields that the host omits keep their defaults.
VELMO_EXPORT std::vector<ScreenInfo> GetScreenInfo(const framework::ViewContext& view_context);

}  // namespace screen

namespace preview_image {

VELMO_EXPORT void PreviewImage(const framework::ViewContext& view_context, const std::string& path);

}  // namespace preview_image

namespace outlook {

// Returns false without calling the host if `params` is null.
VELMO_EXPORT bool CancelOutlook(const framework::ViewContext& view_context, const framework::Variant* params);

VELMO_EXPORT bool IsOutlookReady(const framework::ViewContext& view_context);

}  // namespace outlook

namespace device {

VELMO_EXPORT bool IsAndroidTablet();

}  // namespace device

namespace cursor {

struct CursorPosition {
  double x = 0;
  double y = 0;
};

VELMO_EXPORT CursorPosition GetCursorPosition(const framework::ViewContext& view_context);

}  // namespace cursor

namespace audio {

VELMO_EXPORT void AudioPlay(const framework::ViewContext& view_context, const std::string& uri);
VELMO_EXPORT void AudioCancel(const framework::ViewContext& view_context);

}  // namespace audio

namespace app_theme {

// The returned values stay up to date when the theme changes. The host defines the theme types.
VELMO_EXPORT QZValue<int> GetAppTheme();
VELMO_EXPORT QZValue<int> GetSysTheme();

VELMO_EXPORT void SetAppTheme(bool follow_system, int theme_type, bool is_from_user);

}  // namespace app_theme

}  // namespace platform_channel
