/*
 * Turns camera failure records into an alert over the current host page, with one silent retry
 * before a failed start is shown. A record comes from the model's event or from
 * RaiseVideoException(), and the base class passes it to OnException() or, if the error type is 0
 * and there is a host, to OnExceptionOver(). GetVideoExceptionUIInfo() supplies the alert's texts
 * and buttons. The free functions share one manager, which holds the hosts and the retry flag.
 */
#include "module_api/utils/media/device_errors/video_exception.h"

#include <utility>

#include "framework/models/in_meeting_video.h"
#include "framework/models/media_devices.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/foundation/scope_singleton.h"
#include "utils/media/device_errors/alert_record.h"
#include "utils/media/device_errors/exception_manager.h"
#include "utils/media/device_errors/video_exception_alert.h"
#include "utils/media/device_state_reader.h"

namespace velmo_common::utils::video_exception {
namespace {

namespace camera = models::in_meeting_video;

// Adds the camera's retry rule and alert to the base class, which keeps the hosts and the
// subscription. Only a failed start is retried first; a missing permission or an unavailable
// camera leads to the alert at once.
class VideoExceptionInfoManager : public device_errors::ExceptionManager {
 public:
  static VideoExceptionInfoManager& Get() { return *ScopeSingleton<VideoExceptionInfoManager>::Get(); }

  VideoExceptionInfoManager() : ExceptionManager(camera::kCameraException, pages::kVideoExceptionAlert, "video") {}

  void RegisterHost(const std::shared_ptr<const framework::Context>& context, const std::string& page) {
    AddHost(context, page);
    video::VideoDeviceState state;
    // Only a successful read that shows a working camera closes the alert. If the model call
    // fails, the alert and the retry flag stay as they are.
    if (!video::GetDeviceExceptionInfo(state) || state.GetErrorType() != video::kVideoDeviceWorks) return;
    // The failure may have ended while there was no host.
    retry_requested_ = false;
    CloseAlertPage();
  }

  void CloseAlertInMeeting() {
    // Compares the page recorded for the last alert, not the current host's page, so an alert that
    // was opened over another page stays open.
    if (alert_host_page_ == pages::kInMeeting) CloseAlertPage();
  }

  bool GetUIInfo(const framework::StatefulViewModel* view_model, Variant* result, const Variant* payload) const {
    if (!device_errors::CheckAlertArguments(view_model, result)) return false;
    const auto exception = device_errors::GetException(payload, camera::kGetCameraException, "video");
    if (exception) VideoDeviceStateToUIData(ReadVideoDeviceState(*exception), *view_model, *result);
    return exception.has_value();
  }

 private:
  void OnExceptionOver(const Variant& payload) override {
    CloseAlertPage();
    // Gives the next failed start its own silent retry.
    retry_requested_ = false;
    CallModel(camera::kCameraExceptionHandled, payload);
    CallModel(camera::kRetryCamera, payload);
  }

  void OnException(const Variant& payload) override {
    // Without a host the record is dropped before the retry flag is touched, so the retry is still
    // there for a later failure.
    if (!CheckHost()) return;
    const video::VideoDeviceState state = ReadVideoDeviceState(payload);
    const video::VideoDeviceFailedType error = state.GetErrorType();
    VELMO_LOG(Trace) << "show video exception alert. device id: " << state.GetDeviceId()
                     << ", stat: " << state.GetDeviceState() << ", err: " << error;

    // std::exchange() sets the flag and returns its old value, and it runs only for a failed
    // start. The first failed start finds false, asks for a retry and returns without alert or
    // report; the second finds true and goes on to the alert.
    if (error == video::kVideoDeviceStartFailed && !std::exchange(retry_requested_, true)) {
      CallModel(camera::kRetryCamera, payload);
      return;
    }
    const bool no_permission = error == video::kVideoDeviceNoPermission;
    const bool give_up = no_permission || error == video::kVideoDeviceStartFailed;
    if (give_up) CallModel(camera::kCameraExceptionHandled, payload);
    // An unavailable camera gets the alert too, but the model is not told that the failure has
    // been handled.
    if (give_up || error == video::kVideoDeviceUnavailable) ShowAlert(payload);
    ReportVideoException(kActionNone, no_permission ? kReportNoPermission : kReportDeviceFailure, /*exposure=*/true);
  }

  // Replaces the alert that is already shown, if any.
  void ShowAlert(const Variant& payload) {
    alert_host_page_ = host_page_;
    CloseAlertPage();
    if (!context_) return;  // The host has left during one of the calls above.
    Variant parameters = PageParameters(payload);
    if (alert_host_page_ == pages::kSettings) parameters.Set("modal_show_mask", false);
    // The page is passed as a copy, so a change of host during the push cannot alter the argument.
    HostNavigator().PushModal(pages::kVideoExceptionAlert, std::string(host_page_), std::move(parameters));
  }

  bool retry_requested_ = false;  // Stays set until the camera works again.
  std::string alert_host_page_;   // The host's page at the time of the last alert.
};

}  // namespace

void RegisterVideoExceptionAlertHost(std::shared_ptr<const framework::Context> context, const std::string& page) {
  VideoExceptionInfoManager::Get().RegisterHost(context, page);
}

void UnregisterVideoExceptionAlertHost(std::shared_ptr<const framework::Context> context) {
  VideoExceptionInfoManager::Get().RemoveHost(context);
}

void HandleCloseVideoException() { VideoExceptionInfoManager::Get().CloseAlertInMeeting(); }

// Builds a record for the current camera and handles it in the same way as one from the model's
// event. `error_type` should be nonzero: with a host, 0 would take the path for a failure that is
// over and close the alert.
void RaiseVideoException(int error_type) {
  const Variant device = AskModel<Variant>(models::media_devices::kGetCurrentCamera);
  const Variant payload = VariantMap{{"device_id", device.GetString("device_id")},
                                     {"device_state", video::kDeviceStateFailed},
                                     {"error_type", error_type},
                                     {"user_trigger", false}};
  CallModel(camera::kReportCameraException, payload);
  VideoExceptionInfoManager::Get().OnReceivedException(&payload);
}

bool GetVideoExceptionUIInfo(framework::StatefulViewModel* view_model, VideoExceptionScene scene, Variant* result,
                             const Variant* payload) {
  return VideoExceptionInfoManager::Get().GetUIInfo(view_model, result, payload);
}

}  // namespace velmo_common::utils::video_exception
