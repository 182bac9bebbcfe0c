/*
 * Keeps the camera and its preview on while a page that shows them is attached, and turns the
 * preview off once nobody needs it. Requests to close travel over the event bus as a map: the
 * sender starts with true, and a view that objects writes false and a reason into the same map. An
 * attached page objects by default. The page is itself such a sender, so it must stop objecting
 * before it asks.
 */
#include "module_api/viewmodel/settings/video_settings_view_model_base.h"

#include "framework/models/event_bus.h"
#include "framework/models/in_meeting_video.h"
#include "framework/models/media_devices.h"
#include "framework/module.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo {
namespace {

namespace event_bus = models::event_bus;
namespace media_devices = models::media_devices;
using namespace velmo_common::utils;
using framework::module::GetAppModuleModel;

void Refuse(Variant* request, const char* key) {
  if (!request) {
    VELMO_LOG(Error) << "params is nullptr";
    return;
  }
  // The sender reads the answer from this same object, so it must be changed in place; a copy
  // would lose the refusal.
  request->Set(key, false);
  request->Set("reason", "video setting view is attach");
}

// Asks every view that shows the camera.
bool MayCloseCamera() {
  // Nobody has to agree: if no view answers, can_close keeps its true, and a single refusal is
  // enough for false.
  Variant request = VariantMap{{"event_id", event_bus::kRequestCloseCamera}, {"can_close", true}};
  CallModel(event_bus::kSendEvent, request);
  const bool may_close = request.GetBoolean("can_close");
  if (!may_close) VELMO_LOG(Trace) << "can not close camera because of " << request.GetCStr("reason", "nullptr");
  return may_close;
}

}  // namespace

void VideoSettingsViewModelBase::OnViewAttached(const Variant* view_params) {
  MeetingSettingBaseViewModel::OnViewAttached(view_params);
  camera_events_.Subscribe({
      {event_bus::kRequestCloseCamera,
       [this](const Variant* request) { OnEventRequestCloseCamera(Writable(request)); }},
      {event_bus::kRequestCloseCameraPreview,
       [this](const Variant* request) { OnEventRequestCloseCameraPreview(Writable(request)); }},
  });
}

void VideoSettingsViewModelBase::OnViewDetached() {
  camera_events_.Drop();  // Unsubscribe first, or this page would refuse its own request.
  DisablePreviewIfNeeded();
  MeetingSettingBaseViewModel::OnViewDetached();
}

void VideoSettingsViewModelBase::OnEventRequestCloseCamera(Variant* request) { Refuse(request, "can_close"); }

void VideoSettingsViewModelBase::OnEventRequestCloseCameraPreview(Variant* request) {
  Refuse(request, "can_close_camera_preview");
}

bool VideoSettingsViewModelBase::IsPreviewNeeded() {
  // If the meeting needs the preview, that settles the matter without an event to the other views.
  return ReadModelAnswer<bool>(models::in_meeting_video::kKeepsCameraPreviewOn) || !MayCloseCamera();
}

void VideoSettingsViewModelBase::DisablePreviewIfNeeded() {
  // Without these two models, it is unknown whether the camera is still needed.
  if (!GetAppModuleModel(models::kInMeetingVideo) || !GetAppModuleModel(models::kEventBus)) return;
  if (IsPreviewNeeded()) return;
  const auto camera = ReadModelAnswer<Variant>(media_devices::kGetCurrentCamera);
  CallModel(media_devices::kSwitchCameraPreview,
            VariantMap{{"device_id", camera.GetString("device_id")}, {"on", false}});
}

}  // namespace velmo
