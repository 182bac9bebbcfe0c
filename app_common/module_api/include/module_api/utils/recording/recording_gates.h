#pragma once

#include "module_api/export.h"

// Which recording features the local user sees and may use, and what runs now. Each call asks anew; what neither the
// server nor the meeting tells has a default. Main looper.
namespace velmo_common::utils::record {

// ---- Running records ----

VELMO_EXPORT bool IsQuickRecordRunning();
VELMO_EXPORT void
ForceClearQuickRecordRunningState();             // the client closes: ends the quick record, forgets transcoding errors
VELMO_EXPORT bool IsRecordStateStop(int state);  // a "record_state" of the recording model

// ---- May the user record? ----

VELMO_EXPORT bool IsRecordVisible();  // records at all, of whatever kind
VELMO_EXPORT bool IsLocalRecordEnable();
VELMO_EXPORT bool IsCloudRecordEnable();  // always true
VELMO_EXPORT bool GetQuickRecordEnable();
VELMO_EXPORT bool GetQuickRecordMixGrayEnable();
VELMO_EXPORT bool GetCloudRecordEntranceSupportCoHost();

// ---- Several records of one meeting: of the screen, of the speaker ----

VELMO_EXPORT bool GetCloudRecordMultiModeHitGray();  // the roll-out has reached the user
VELMO_EXPORT bool GetCloudRecordMultiModeEnable();   // and the user may choose them
VELMO_EXPORT bool IsEnableMultiRecordRestart();
VELMO_EXPORT bool GetMultiRecordPayGuideNeedShow();

// ---- The list of records, transcripts, files of the user ----

VELMO_EXPORT bool GetRecordListBatchDeleteEnable();
VELMO_EXPORT int GetRecordListBatchDeleteUpperLimit();
VELMO_EXPORT bool GetRecordClipCoverMiddleEnable();
VELMO_EXPORT bool IsTranscriptEnable(bool in_meeting);  // in the running meeting, which may decide by itself
VELMO_EXPORT bool GetUploadFileEntranceIsVisible();
VELMO_EXPORT bool GetUploadFileEntranceGuideIsVisible();
VELMO_EXPORT int GetUserSelectFileFeatureLevel();  // 0: off

// ---- Rarer ----

VELMO_EXPORT bool GetLocalRecordNeedMonitorCPU();
VELMO_EXPORT bool IsCastSupportVoiceAlert();
VELMO_EXPORT bool IsWebinarAudienceRemoveRecordEnable();  // the user, an attendee, hears of removed records

}  // namespace velmo_common::utils::record
