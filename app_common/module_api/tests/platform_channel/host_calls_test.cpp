#include <gmock/gmock.h>

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <thread>

#include "framework/models/platform_channel.h"
#include "module_api/platform_channel/app_installation.h"
#include "module_api/platform_channel/area_calls.h"
#include "module_api/platform_channel/permission.h"
#include "module_api/platform_channel/teamly_calls.h"
#include "testing/client.h"

namespace platform_channel {
namespace {

using base::variant::Variant;
using base::variant::VariantMap;
using framework::ViewContext;
using models::platform_channel::kCallMethod;
using models::platform_channel::kGetState;
using permission::Permissions;
using permission::PermissionStatusInfo;
using platform_test::Map;
using testing::ElementsAre;
using testing::FieldsAre;
using testing::Optional;

constexpr ViewContext kView{7, 1};

struct HostCalls : testing::Test {
  void SetResult(const std::string& json, int code = 0) {
    client.Answer(kCallMethod, VariantMap{{"code", code}, {"message", "m"}, {"result", Map(json)}});
  }

  platform_test::Client client;
};

TEST_F(HostCalls, SendTheirMethodAndArguments) {
  constexpr uint64_t kWindow = 5'000'000'000;
  const Variant params = Map(R"({"a": 1})");
  enum Kind { kSync, kNoView, kAsync };
  const struct {
    std::function<void()> call;
    const char* method;
    const char* arguments;
    Kind kind = kSync;
  } cases[] = {
      {[] {
         window_occlusion::IsWindowOcclusion(kView, "w", {"b", "a"}, 3);
       },
       "window_occlusion.is_occlusion",
       R"({"window_scheme": "w", "edge_offset": 3, "exclude_window_scheme": ["b", "a"]})"},
      {[] { window_occlusion::IsWindowOcclusion(kView, "w", {}, 0); }, "window_occlusion.is_occlusion",
       R"({"window_scheme": "w", "edge_offset": 0, "exclude_window_scheme": []})"},
      {[] { sharing::Send(kView, "u"); }, "sharing.send", R"({"uri": "u"})"},
      {[] { sharing::SendFile(kView, "C:\\a b"); }, "sharing.send", R"({"uri": "file://C:\\a b"})"},
      {setting::OpenNotification, "Setting.OpenNotification", "null", kNoView},
      {[&] { screen_share::ForegroundWindow(kView, kWindow); }, "screen_share.foreground_window",
       R"({"window_id": 5000000000})"},
      {[&] { screen_share::GetWindowPlacement(kView, kWindow); }, "screen_share.get_window_placement",
       R"({"window_id": 5000000000})"},
      {[] { screen_share::SetTrackerWindowHidden(kView, "t", true); }, "screen_share.track_window_hidden",
       R"({"tracker_window_title": "t", "tracker_window_hidden": true})"},
      {[&] { screen_share::TrackWindow(kView, "t", kWindow); }, "screen_share.track_window",
       R"({"tracker_window_title": "t", "tracked_window_id": 5000000000})"},
      {[] { screen::GetScreenInfo(kView); }, "screen.enum", "null"},
      {[] { preview_image::PreviewImage(kView, "a.png"); }, "preview_image.image", R"("a.png")"},
      {[&] { outlook::CancelOutlook(kView, &params); }, "outlook_cancel.cancel", R"({"a": 1})"},
      {[] { outlook::IsOutlookReady(kView); }, "outlook_ready.ready", "null"},
      {device::IsAndroidTablet, "Device.IsAndroidTablet", "null", kNoView},
      {[] { cursor::GetCursorPosition(kView); }, "cursor.position", "null"},
      {[] { audio::AudioPlay(kView, "u"); }, "audio.play", R"({"uri": "u"})"},
      {[] { audio::AudioCancel(kView); }, "audio.cancel", "null"},
      {[] { app_theme::SetAppTheme(true, 2, false); }, "AppThemeManager.SetAppTheme",
       R"({"follow_system": true, "theme_type": 2, "is_from_user": false})", kNoView},
      {[] { permission::IsCameraAccessible(kView); }, "permission.get_permission_status", R"({"permission": 1})"},
      {[] { permission::IsMicAccessible(kView); }, "permission.get_permission_status", R"({"permission": 2})"},
      {[] { permission::IsNotificationAccessible(kView); }, "permission.get_permission_status", R"({"permission": 4})"},
      {[] { permission::MicNotAccessAlert(kView, "a", "b", "c", "d"); }, "permission.micNotAccessAlert",
       R"({"guide_title": "a", "guide_text": "b", "cancel_button_text": "c", "confirm_button_text": "d"})"},
      {[] {
         permission::RequestPermission(kView, Permissions::kCamera, {"a", "b", "c", "d", ""});
       },
       "permission.request_permission",
       R"({"permission": 1, "dialog_data": {"text_type_content": "a", "text_type_rationale_content": "b",
           "text_type_title": "c", "text_type_positive": "d", "text_type_negative": ""}})",
       kAsync},
      {[&] { velmo::TeamlyInit(kView, params); }, "teamly.init", R"({"a": 1})", kAsync},
      {[&] { velmo::CheckNeedRetryByErrorCode(kView, params); }, "teamly.check_error_code", R"({"a": 1})"},
      {[&] { velmo::ClearSessionKey(kView, params); }, "teamly.clear_session_key", R"({"a": 1})"},
      {[&] { velmo::InstalledTeamlyAppList(kView, params); }, "teamly.get_app_type_list", R"({"a": 1})"},
      {[&] { velmo::SelectPrivilegedContant(kView, params); }, "teamly.select_privileged_contant", R"({"a": 1})",
       kAsync},
      {[&] { velmo::SelectUserDialTicket(kView, params); }, "teamly.select_user_dial_ticket", R"({"a": 1})", kAsync},
  };
  SetResult("null");
  for (const auto& test : cases) {
    SCOPED_TRACE(test.method);
    client.calls.clear();
    test.call();
    const auto requests = client.Calls(kCallMethod);
    ASSERT_EQ(requests.size(), 1u);
    EXPECT_EQ(requests[0]["method_name"], test.method);
    EXPECT_EQ(requests[0]["method_args"], Map(test.arguments));
    EXPECT_EQ(requests[0]["view_context"], (test.kind == kNoView ? ViewContext::None : kView).ToVariant());
    EXPECT_EQ(requests[0]["callback"].AsAnyShared() != nullptr, test.kind == kAsync);
  }
}

TEST_F(HostCalls, OnlyTheTabletQueryChecksTheCode) {
  const Variant params = VariantMap();
  SetResult("true");
  EXPECT_TRUE(device::IsAndroidTablet());

  SetResult("true", /*code=*/1);
  EXPECT_FALSE(device::IsAndroidTablet());
  EXPECT_THAT(client.TakeLog(1), ElementsAre("[device], code = 1, message = m"));
  EXPECT_TRUE(outlook::IsOutlookReady(kView));
  EXPECT_TRUE(outlook::CancelOutlook(kView, &params));
  EXPECT_FALSE(outlook::CancelOutlook(kView, nullptr));
  EXPECT_TRUE(velmo::CheckNeedRetryByErrorCode(kView, params));

  SetResult("3", /*code=*/1);
  EXPECT_EQ(screen_share::GetWindowPlacement(kView, 1), screen_share::WindowPlacement{3});
  EXPECT_EQ(window_occlusion::IsWindowOcclusion(kView, "w", {}, 0), 3);
  EXPECT_EQ(velmo::InstalledTeamlyAppList(kView, params), 3);
}

TEST_F(HostCalls, ReadTheScreensInOrder) {
  SetResult(R"([{"monitor_name": "m", "screen_name": "s", "scaling_ratio": 1.5, "resolution_width": 1,
                 "resolution_height": 2, "physical_width": 3, "physical_height": 4, "is_main_monitor": true,
                 "main_new_ui_monitor_name": "n", "pri_available_right": 5, "pri_available_bottom": 6},
                {"monitor_name": "other", "resolution_width": "wide"}])");
  EXPECT_THAT(screen::GetScreenInfo(kView), ElementsAre(FieldsAre("m", "s", 1.5, 1, 2, 3, 4, true, "n", 5, 6),
                                                        FieldsAre("other", "", 0, 0, 0, 0, 0, false, "", 0, 0)));
  SetResult(R"({"monitor_name": "m"})");
  EXPECT_THAT(screen::GetScreenInfo(kView), ElementsAre());
  EXPECT_THAT(client.TakeLog(1), ElementsAre("params not array"));
}

TEST_F(HostCalls, CursorDefaultsToTheOrigin) {
  EXPECT_THAT(cursor::GetCursorPosition(kView), FieldsAre(0, 0));
  SetResult(R"({"x": 1.5, "y": -2.0})");
  EXPECT_THAT(cursor::GetCursorPosition(kView), FieldsAre(1.5, -2));
}

TEST_F(HostCalls, ThemeValuesFollowTheHost) {
  EXPECT_EQ(app_theme::GetAppTheme().Get(), 0);

  Variant states;
  client.Answer(kGetState, [&](const Variant* request, Variant* result) {
    const auto read = [&, name = request->GetString("state_name")] { return states[name]; };
    result->Set("result", Variant(std::make_shared<QZObservableObject>(read)));
    return true;
  });
  const auto app = app_theme::GetAppTheme();
  const auto system = app_theme::GetSysTheme();
  states = Map(R"({"AppThemeManager.AppThemeType": 1, "AppThemeManager.SystemThemeType": 2})");
  EXPECT_EQ(app.Get(), 1);
  EXPECT_EQ(system.Get(), 2);
}

TEST_F(HostCalls, AppInstallationIsNotSupported) {
  BaseAppInstallationSubscriber subscriber;
  EXPECT_FALSE(IsAppInstalled(kView, "app"));
  EXPECT_FALSE(isNavBarVisible(kView));
  EXPECT_THAT((std::vector{LaunchApp(kView, "app"), InstallApp(kView, "app"),
                           SubscribeAppInstallation(kView, {"app"}, &subscriber)}),
              testing::Each(AppManagerErrCode{2}));
  UnsubscribeAppInstallation(kView, &subscriber);
  EXPECT_THAT(client.calls, ElementsAre());
}

TEST_F(HostCalls, OnlyStatusOneGrantsAPermission) {
  EXPECT_THAT(permission::GetPermissionStatus(kView, Permissions::kCamera), FieldsAre(-1, 0, ""));
  SetResult(R"({"code": -7, "permission_status": 2, "message": "denied"})");
  EXPECT_THAT(permission::GetPermissionStatus(kView, Permissions::kCamera), FieldsAre(-7, 2, "denied"));
  EXPECT_FALSE(permission::IsCameraAccessible(kView));
  SetResult(R"({"code": 0, "permission_status": 1})");
  EXPECT_TRUE(permission::IsCameraAccessible(kView));
}

TEST_F(HostCalls, PermissionRequestCompletesOnTheCallersLooper) {
  std::optional<PermissionStatusInfo> status;
  const auto request = [&] {
    auto future = permission::RequestPermission(kView, Permissions::kMicrophone, {});
    future.OnValue(base::threading::LooperThread::MainLooper(), [&](const auto& value) { status = value; });
    client.Run();
    return future;
  };
  request();
  EXPECT_THAT(status, Optional(FieldsAre(1, 0, "no method result")));
  EXPECT_THAT(client.TakeLog(), ElementsAre("request permission result : 0,"));

  client.Answer(kCallMethod, VariantMap{{"id", 1}});
  const auto future = request();
  const auto reply = client.Calls(kCallMethod).back()["callback"].AnyAs<std::function<void(Variant)>>();
  std::thread(*reply, Map(R"({"result": {"code": 0, "permission_status": 1, "message": "ok"}})")).join();
  EXPECT_EQ(future.State(), base::future::FutureState::kPending);
  client.Run();
  EXPECT_THAT(status, Optional(FieldsAre(0, 1, "ok")));
}

}  // namespace
}  // namespace platform_channel
