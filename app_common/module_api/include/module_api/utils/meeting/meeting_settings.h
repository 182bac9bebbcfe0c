#pragma once

// Settings of the running meeting.
namespace velmo_common::utils::meetingsettings {

// Not in this client: always false.
bool IsMeetingNoticeEnable();
bool IsPlayMicrophoneReminderAudioEnable();
bool IsShareOpenAppEnable();

}  // namespace velmo_common::utils::meetingsettings
