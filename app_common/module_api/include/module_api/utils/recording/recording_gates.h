#pragma once

// Which recording features the local user sees and may use, and what runs now. Each call asks anew; what neither the
// server nor the meeting tells has a default. Main looper.
namespace velmo_common::utils::record {

// ---- Running records ----

bool IsQuickRecordRunning();
void ForceClearQuickRecordRunningState();  // the client closes: ends the quick record, forgets transcoding errors
bool IsRecordStateStop(int state);         // a "record_state" of the recording model

// ---- May the user record? ----

bool IsRecordVisible();  // records at all, of whatever kind
bool IsLocalRecordEnable();
bool IsCloudRecordEnable();  // always true
bool GetQuickRecordEnable();
bool GetQuickRecordMixGrayEnable();
bool GetCloudRecordEntranceSupportCoHost();

// ---- Several records of one meeting: of the screen, of the speaker ----

bool GetCloudRecordMultiModeHitGray();  // the roll-out has reached the user
bool GetCloudRecordMultiModeEnable();   // and the user may choose them
bool IsEnableMultiRecordRestart();
bool GetMultiRecordPayGuideNeedShow();

// ---- The list of records, transcripts, files of the user ----

bool GetRecordListBatchDeleteEnable();
int GetRecordListBatchDeleteUpperLimit();
bool GetRecordClipCoverMiddleEnable();
bool IsTranscriptEnable(bool in_meeting);  // in the running meeting, which may decide by itself
bool GetUploadFileEntranceIsVisible();
bool GetUploadFileEntranceGuideIsVisible();
int GetUserSelectFileFeatureLevel();  // 0: off

// ---- Rarer ----

bool GetLocalRecordNeedMonitorCPU();
bool IsCastSupportVoiceAlert();
bool IsWebinarAudienceRemoveRecordEnable();  // the user, an attendee, hears of removed records

}  // namespace velmo_common::utils::record
