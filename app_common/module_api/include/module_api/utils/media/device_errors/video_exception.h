#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "framework/context.h"
#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Shows camera failures as a modal alert page. A camera that fails to start is retried once before the alert appears.
//
// The view model that uses the camera registers as the "alert host", in whose context the alert opens. The alert page's
// view model gets its content from GetVideoExceptionUIInfo() and passes the user's choice to HandleVideoException() and
// ReportVideoException(). Main thread only.
namespace velmo_common::utils::video_exception {

enum VideoExceptionActionType : int32_t {
  kActionNone = 0,
  kActionUnderstood = 1,
  kActionCancel = 2,
  kActionClose = 3,
  kActionGuide = 4,
  kActionPermissionSettings = 5,
};

enum VideoAlterReportType : int32_t { kReportDeviceFailure = 0, kReportNoPermission = 1 };

// The alert is the same in every scene.
enum VideoExceptionScene : int32_t {};

// ---- For the host ----

// Makes `context` the host, and keeps it alive while it is the host. When it is unregistered, the previous host takes
// over again if it still exists. `page` is the URL of the page that the alert covers.
VELMO_EXPORT void RegisterVideoExceptionAlertHost(std::shared_ptr<const framework::Context> context,
                                                  const std::string& page);

// Removes the host with this context, or the current host if it is null.
VELMO_EXPORT void UnregisterVideoExceptionAlertHost(std::shared_ptr<const framework::Context> context);

// Closes the alert page if it was last shown over the meeting page.
VELMO_EXPORT void HandleCloseVideoException();

// Reports a failure of the current camera to the camera model and handles it like one that the model raised.
// `error_type` is a video::VideoDeviceFailedType.
VELMO_EXPORT void RaiseVideoException(int error_type);

// ---- For the alert page ----

// Writes the alert's content into `result`, which must already be a map, not null:
//
//   title, content, key_word, main_action_name, sub_action_name, device_id: string
//   key_word_action_type, main_action_type, sub_action_type, close_action_type: int32
//   icon_type, device_status, error_type: int32
//
// "key_word" is the part of "content" that links to the guide. An action without a name has no button. Describes
// `payload`, or the current failure if it is null. Returns false and writes nothing if an argument is invalid or there
// is nothing to describe.
VELMO_EXPORT bool GetVideoExceptionUIInfo(framework::StatefulViewModel* view_model, VideoExceptionScene scene,
                                          Variant* result, const Variant* payload);

// Returns whether the alert should close after `action`.
VELMO_EXPORT bool IsFinalAction(VideoExceptionActionType action);

// Opens the troubleshooting guide for kActionGuide, and does nothing for any other action. For
// kActionPermissionSettings, the caller must open the system's privacy settings itself.
VELMO_EXPORT void HandleVideoException(std::shared_ptr<const framework::Context> context,
                                       VideoExceptionActionType action);

// Reports that the alert was shown if `exposure` is set, and otherwise that the user chose `action`. The report is
// dropped if the camera's state cannot be read.
VELMO_EXPORT void ReportVideoException(VideoExceptionActionType action, VideoAlterReportType kind, bool exposure);

}  // namespace velmo_common::utils::video_exception
