#include <gmock/gmock.h>

#include "framework/models/event_bus.h"
#include "framework/models/in_meeting_video.h"
#include "framework/models/media_devices.h"
#include "framework/models/settings_window.h"
#include "module_api/viewmodel/settings/video_settings_view_model_base.h"
#include "testing/client.h"

namespace velmo {
namespace {

using models::event_bus::kSendEvent;
using models::in_meeting_video::kKeepsCameraPreviewOn;
using models::media_devices::kSwitchCameraPreview;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

class CameraPage : public VideoSettingsViewModelBase {
 public:
  void OnSelectSettingItem(const Variant* item) override { selected.push_back(item->GetInt32("item_index")); }
  std::vector<int> selected;
};

TEST(SettingsPage, ReceivesItemSelectionsWhileAttached) {
  platform_test::Client client;
  auto page = std::make_shared<CameraPage>();
  auto& view = client.Show(page);
  EXPECT_EQ(client.Last("IModuleService::EnterScene")["scene"], "setting_scene:desktop_setting.attached");
  client.Fire(models::settings_window::kItemSelected, VariantMap{{"item_index", 3}});
  view.Detach();
  EXPECT_THAT(client.Subscriptions(), IsEmpty());
  EXPECT_THAT(page->selected, ElementsAre(3));
}

TEST(CameraPage, DetachingTheLastPageTurnsOffThePreview) {
  platform_test::Client client;
  client.Answer(models::media_devices::kGetCurrentCamera, VariantMap{{"device_id", "front"}});
  auto& first = client.Show(std::make_shared<CameraPage>());
  auto& second = client.Show(std::make_shared<CameraPage>());
  first.Detach();
  EXPECT_THAT(client.Calls(kSwitchCameraPreview), IsEmpty());
  EXPECT_THAT(client.TakeLog(), Contains("can not close camera because of video setting view is attach").Times(1));
  second.Detach();
  EXPECT_THAT(client.Calls(kSwitchCameraPreview), ElementsAre(VariantMap{{"device_id", "front"}, {"on", false}}));
}

TEST(CameraPage, LeavesThePreviewOnIfItMayBeNeeded) {
  const std::pair<const char*, std::function<void(platform_test::Client&)>> cases[] = {
      {"it is needed", [](platform_test::Client& client) { client.Answer(kKeepsCameraPreviewOn, true); }},
      {"it is needed, but the call returns false",
       [](platform_test::Client& client) {
         client.Answer(kKeepsCameraPreviewOn, [](const Variant*, Variant* result) {
           *result = true;
           return false;
         });
       }},
      {"no in-meeting video model",
       [](platform_test::Client& client) { client.SetModel(models::kInMeetingVideo, nullptr); }},
      {"no event bus", [](platform_test::Client& client) { client.SetModel(models::kEventBus, nullptr); }},
  };
  for (const auto& [when, prepare] : cases) {
    platform_test::Client client;
    prepare(client);
    client.Show(std::make_shared<CameraPage>()).Detach();
    EXPECT_THAT(client.Calls(kSendEvent), IsEmpty()) << when;
    EXPECT_THAT(client.Calls(kSwitchCameraPreview), IsEmpty()) << when;
  }
}

TEST(CameraPage, RefusesToCloseThePreview) {
  platform_test::Client client;
  client.Show(std::make_shared<CameraPage>());
  Variant request = VariantMap{{"can_close_camera_preview", true}};
  client.Fire(models::event_bus::kRequestCloseCameraPreview, request);
  EXPECT_EQ(request, VariantMap({{"can_close_camera_preview", false}, {"reason", "video setting view is attach"}}));
  client.Fire(models::event_bus::kRequestCloseCameraPreview);  // No payload.
  EXPECT_EQ(client.log.back().text, "params is nullptr");
}

}  // namespace
}  // namespace velmo
