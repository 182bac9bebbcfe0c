/*
 * Fills the audio alert with the library's content when it opens, and uses the same content to
 * find out what a pressed button means.
 */
#include "view_models/audio_alert_page.h"

#include "module_api/utils/media/device_errors/audio_exception.h"

using namespace velmo_common::utils::audio_exception;
using framework::Variant;

void AudioAlertPage::OnViewAttached(const Variant* view_params) {
  StatefulViewModel::OnViewAttached(view_params);
  // Without content there is nothing to show, so the alert closes at once and no exposure is
  // reported.
  if (!GetAudioExceptionUIInfo(this, kSceneOfferContinue, &content_, /*payload=*/nullptr))
    return CloseAudioExceptionAlert();
  SetPropValue(kContent, content_);
  ReportAudioException(kActionNone, kReportDeviceFailure, /*exposure=*/true);
}

void AudioAlertPage::HandleAction(int action, const Variant* arguments) {
  if (action != kPressMainButton && action != kPressSubButton) return;
  // The content assigns an action to each button, so the meaning of a button depends on the
  // failure.
  const auto choice = static_cast<AudioExceptionActionType>(
      content_.GetInt32(action == kPressMainButton ? "main_action_type" : "sub_action_type"));
  ReportAudioException(choice, kReportDeviceFailure, /*exposure=*/false);
  HandleAudioException(context(), choice);
  // Any other choice leaves the alert open for another press.
  if (IsFinalAction(choice)) CloseAudioExceptionAlert();
}
