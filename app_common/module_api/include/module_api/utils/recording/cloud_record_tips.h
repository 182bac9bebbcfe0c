#pragma once

#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"

// Texts that tell the user about a cloud recording. Unless the server turns this off, some of them name the recording's
// perspective, that is, which view it records ("cloud_record_fixed_mode_type" in cloud_recording_settings.h).
// `view_model` provides the localized texts and must not be null. Main thread only.
namespace velmo_common::utils::record {

// ---- When the recording starts ----

// Returns a sentence about the meeting's creator. Returns an empty string if the creator is unknown or
// IsWebinarAudienceRemoveRecordEnable() returns true. The flags are ignored.
VELMO_EXPORT std::string GetCloudRecordTips(framework::UIViewModel* view_model, bool, bool);

// Sets the title and the content of the "recording started" notice. Only the host's title can name what is being
// recorded.
VELMO_EXPORT void GetCloudRecordTipsForNotifyStarted(framework::UIViewModel* view_model, std::string& title,
                                                     std::string& content);

// Returns false only for a host with several devices, if a co-host started a recording that does not follow the
// speaker.
VELMO_EXPORT bool IsNeedShowCloudRecordStartedNotify();

// ---- When the host changes ----

// Sets `text` to the question whether to make `nickname` the host.
VELMO_EXPORT void GetChangeHostAlertTips(framework::UIViewModel* view_model, const std::string& nickname,
                                         std::string& text);

// Sets the title and the content of the notice that the host has changed.
VELMO_EXPORT void GetHostChangeNotifyTips(const std::string& nickname, std::string& title, std::string& content);

// Returns the name of the perspective. Returns an empty string if no cloud recording is running, if the recording has
// no single perspective, or if the server turns these names off.
VELMO_EXPORT std::string GetSpecifiedHostSubTitle();

}  // namespace velmo_common::utils::record
