#include "module_api/platform_channel/area_calls.h"

#include <memory>
#include <utility>

#include "module_api/platform_channel/method_call.h"
#include "module_api/utils/foundation/log.h"
#include "utils/web/log_values.h"

namespace platform_channel {
namespace {

using base::variant::VariantArray;
using base::variant::VariantMap;
using framework::Variant;
using framework::ViewContext;

// Returns the method's result, whatever its code.
Variant Call(const ViewContext& view_context, const char* method, Variant arguments = Variant()) {
  return InvokeSync(view_context, method, std::move(arguments)).result;
}

QZValue<int> ObserveState(const char* state) {
  return QZValue<int>(std::make_shared<QZValueContext>(QZValueContext{InvokeGetState(state, ViewContext::None)}));
}

screen::ScreenInfo ReadScreen(const Variant& item) {
  screen::ScreenInfo info;
  info.monitor_name = item.GetString("monitor_name");
  info.screen_name = item.GetString("screen_name");
  info.scaling_ratio = item.GetDouble("scaling_ratio");
  info.resolution_width = item.GetInt32("resolution_width");
  info.resolution_height = item.GetInt32("resolution_height");
  info.physical_width = item.GetInt32("physical_width");
  info.physical_height = item.GetInt32("physical_height");
  info.is_main_monitor = item.GetBoolean("is_main_monitor");
  info.main_new_ui_monitor_name = item.GetString("main_new_ui_monitor_name");
  info.pri_available_right = item.GetInt32("pri_available_right");
  info.pri_available_bottom = item.GetInt32("pri_available_bottom");
  return info;
}

}  // namespace

Variant window_occlusion::IsWindowOcclusion(const ViewContext& view_context, const std::string& window_scheme,
                                            const std::vector<std::string>& exclude_window_schemes, int edge_offset) {
  const VariantArray excluded(exclude_window_schemes.begin(), exclude_window_schemes.end());
  return Call(
      view_context, "window_occlusion.is_occlusion",
      VariantMap{{"window_scheme", window_scheme}, {"edge_offset", edge_offset}, {"exclude_window_scheme", excluded}});
}

void sharing::Send(const ViewContext& view_context, const std::string& uri) {
  Call(view_context, "sharing.send", VariantMap{{"uri", uri}});
}

void sharing::SendFile(const ViewContext& view_context, const std::string& path) {
  Send(view_context, "file://" + path);
}

void setting::OpenNotification() { Call(ViewContext::None, "Setting.OpenNotification"); }

void screen_share::ForegroundWindow(const ViewContext& view_context, const uint64_t& window_id) {
  Call(view_context, "screen_share.foreground_window", VariantMap{{"window_id", window_id}});
}

screen_share::WindowPlacement screen_share::GetWindowPlacement(const ViewContext& view_context,
                                                               const uint64_t& window_id) {
  return static_cast<WindowPlacement>(
      Call(view_context, "screen_share.get_window_placement", VariantMap{{"window_id", window_id}}).AsUint32());
}

void screen_share::SetTrackerWindowHidden(const ViewContext& view_context, const std::string& tracker_window_title,
                                          bool hidden) {
  Call(view_context, "screen_share.track_window_hidden",
       VariantMap{{"tracker_window_title", tracker_window_title}, {"tracker_window_hidden", hidden}});
}

void screen_share::TrackWindow(const ViewContext& view_context, const std::string& tracker_window_title,
                               const uint64_t& tracked_window_id) {
  Call(view_context, "screen_share.track_window",
       VariantMap{{"tracker_window_title", tracker_window_title}, {"tracked_window_id", tracked_window_id}});
}

std::vector<screen::ScreenInfo> screen::GetScreenInfo(const ViewContext& view_context) {
  const Variant list = Call(view_context, "screen.enum");
  VELMO_LOG(Trace) << velmo_common::utils::web::WithoutSecrets(list).ToString();
  if (!list.IsArray()) VELMO_LOG(Error) << "params not array";

  std::vector<ScreenInfo> screens;
  for (const Variant& item : list.AsArray()) screens.push_back(ReadScreen(item));
  return screens;
}

void preview_image::PreviewImage(const ViewContext& view_context, const std::string& path) {
  Call(view_context, "preview_image.image", path);
}

bool outlook::CancelOutlook(const ViewContext& view_context, const Variant* params) {
  return params && Call(view_context, "outlook_cancel.cancel", *params).AsBoolean();
}

bool outlook::IsOutlookReady(const ViewContext& view_context) {
  return Call(view_context, "outlook_ready.ready").AsBoolean();
}

bool device::IsAndroidTablet() {
  const MethodCallResult reply = InvokeSync(ViewContext::None, "Device.IsAndroidTablet", Variant());
  if (reply.code != 0) {
    VELMO_LOG(Error) << "[device], code = " << reply.code << ", message = " << reply.message;
    return false;
  }
  return reply.result.AsBoolean();
}

cursor::CursorPosition cursor::GetCursorPosition(const ViewContext& view_context) {
  const Variant position = Call(view_context, "cursor.position");
  return {position.GetDouble("x"), position.GetDouble("y")};
}

void audio::AudioPlay(const ViewContext& view_context, const std::string& uri) {
  Call(view_context, "audio.play", VariantMap{{"uri", uri}});
}

void audio::AudioCancel(const ViewContext& view_context) { Call(view_context, "audio.cancel"); }

QZValue<int> app_theme::GetAppTheme() { return ObserveState("AppThemeManager.AppThemeType"); }

QZValue<int> app_theme::GetSysTheme() { return ObserveState("AppThemeManager.SystemThemeType"); }

void app_theme::SetAppTheme(bool follow_system, int theme_type, bool is_from_user) {
  Call(ViewContext::None, "AppThemeManager.SetAppTheme",
       VariantMap{{"follow_system", follow_system}, {"theme_type", theme_type}, {"is_from_user", is_from_user}});
}

}  // namespace platform_channel
