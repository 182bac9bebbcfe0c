#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "framework/context.h"
#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Shows microphone and speaker failures during a meeting, as a banner in the notification center or, if that is not
// available, as an alert page.
//
// The meeting's view model registers as the "alert host", in whose context the alert opens. The alert page's view model
// gets its content from GetAudioExceptionUIInfo() and passes the user's choice to HandleAudioException() and
// ReportAudioException(). Main thread only.
namespace velmo_common::utils::audio_exception {

enum AudioExceptionActionType : int32_t {
  kActionNone = 0,
  kActionUnderstood = 1,
  kActionCancelPermission = 2,
  kActionContinue = 3,
  kActionAudioTest = 4,
  kActionAudioSettings = 5,
  kActionDisconnectAudio = 6,
  kActionCancel = 7,
  kActionPermissionSettings = 8,
  kActionClose = 9,
  kActionGuide = 10,
  kActionRestartService = 11,
};

enum AudioAlterReportType : int32_t { kReportDeviceFailure = 0, kReportNoPermission = 1 };

// Chooses the alert's buttons. Any other value offers kActionCancel and kActionAudioSettings.
enum AudioExceptionScene : int32_t { kSceneOfferContinue = 0, kSceneOfferDisconnect = 1 };

// ---- For the host ----

// Makes `context` the host, and keeps it alive while it is the host. When it is unregistered, the previous host takes
// over again if it still exists. Also asks the audio model to check the devices again.
VELMO_EXPORT void RegisterAudioExceptionAlertHost(std::shared_ptr<const framework::Context> context);

// Removes the host with this context, or the current host if it is null. If no host is left or the meeting has ended,
// also resets SetJoinMeetingAudioSelectComplete().
VELMO_EXPORT void UnregisterAudioExceptionAlertHost(std::shared_ptr<const framework::Context> context);

// Call with true once the user has chosen how to connect the audio. Failures before that are ignored.
VELMO_EXPORT void SetJoinMeetingAudioSelectComplete(bool complete);

// Closes the alert page. The banner stays.
VELMO_EXPORT void CloseAudioExceptionAlert();

VELMO_EXPORT bool HasAudioException();

// These post a request to the audio model, to check the devices again or to raise its next failure. They do nothing
// while the user is connected by telephone.
VELMO_EXPORT void CheckAudioException();
VELMO_EXPORT void TryNextAudioException();

// ---- For the alert page ----

// Writes the alert's content into `result`, which must already be a map, not null:
//
//   title, content, key_word, main_action_name, sub_action_name, third_action_name, device_id: string
//   key_word_action_type, main_action_type, sub_action_type, third_action_type, close_action_type: int32
//   icon_type, device_type, error_type: int32
//
// "key_word" is the part of "content" that links to the guide. An action without a name has no button. Describes
// `payload`, or the current failure if it is null. Returns false and writes nothing if an argument is invalid or no
// device has failed.
VELMO_EXPORT bool GetAudioExceptionUIInfo(framework::StatefulViewModel* view_model, AudioExceptionScene scene,
                                          Variant* result, const Variant* payload);

// Tells the audio model that the user has seen the device's failure. `user_trigger` is the alert page's parameter of
// that name.
VELMO_EXPORT void MarkAudioExceptionExposure(const std::string& device_id, bool user_trigger);

// Returns whether the alert should close after `action`.
VELMO_EXPORT bool IsFinalAction(AudioExceptionActionType action);

VELMO_EXPORT void HandleAudioException(std::shared_ptr<const framework::Context> context,
                                       AudioExceptionActionType action);

// Reports that the alert was shown if `exposure` is set, and otherwise that the user chose `action`. A report of
// kReportDeviceFailure is dropped if no device has failed.
VELMO_EXPORT void ReportAudioException(AudioExceptionActionType action, AudioAlterReportType kind, bool exposure);

}  // namespace velmo_common::utils::audio_exception
