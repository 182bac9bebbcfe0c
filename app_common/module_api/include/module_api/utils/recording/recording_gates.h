#pragma once

#include "module_api/export.h"

// Reports which recording features the local user can see and use, and whether a recording is running. Nothing is
// cached. Each function has a default for when neither the server nor the meeting sets a value. Main thread only.
namespace velmo_common::utils::record {

// ---- Running recordings ----

VELMO_EXPORT bool IsQuickRecordRunning();

// Ends the quick recording and clears the stored transcoding errors. Call it when the client closes.
VELMO_EXPORT void ForceClearQuickRecordRunningState();

// `state` is a "record_state" value from the recording model.
VELMO_EXPORT bool IsRecordStateStop(int state);

// ---- Permission to record ----

// Returns whether the user can see recordings of any kind, cloud or local.
VELMO_EXPORT bool IsRecordVisible();

VELMO_EXPORT bool IsLocalRecordEnable();

// Always returns true.
VELMO_EXPORT bool IsCloudRecordEnable();

VELMO_EXPORT bool GetQuickRecordEnable();
VELMO_EXPORT bool GetQuickRecordMixGrayEnable();
VELMO_EXPORT bool GetCloudRecordEntranceSupportCoHost();

// ---- Multi-mode: separate recordings of the screen and the speaker ----

// Returns whether the gradual rollout includes this user.
VELMO_EXPORT bool GetCloudRecordMultiModeHitGray();

// Returns whether the user can select multi-mode recording.
VELMO_EXPORT bool GetCloudRecordMultiModeEnable();

VELMO_EXPORT bool IsEnableMultiRecordRestart();
VELMO_EXPORT bool GetMultiRecordPayGuideNeedShow();

// ---- Recording list, transcripts and file uploads ----

VELMO_EXPORT bool GetRecordListBatchDeleteEnable();
VELMO_EXPORT int GetRecordListBatchDeleteUpperLimit();
VELMO_EXPORT bool GetRecordClipCoverMiddleEnable();

// If `in_meeting` is true, the current meeting can override the server's switch.
VELMO_EXPORT bool IsTranscriptEnable(bool in_meeting);

VELMO_EXPORT bool GetUploadFileEntranceIsVisible();
VELMO_EXPORT bool GetUploadFileEntranceGuideIsVisible();

// Returns 0 if the feature is off.
VELMO_EXPORT int GetUserSelectFileFeatureLevel();

// ---- Other switches ----

VELMO_EXPORT bool GetLocalRecordNeedMonitorCPU();
VELMO_EXPORT bool IsCastSupportVoiceAlert();

// Returns whether the user is a webinar attendee who must not see the tip about the cloud recording (see
// GetCloudRecordTips()). A user setting can turn this off.
VELMO_EXPORT bool IsWebinarAudienceRemoveRecordEnable();

}  // namespace velmo_common::utils::record
