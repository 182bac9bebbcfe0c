/*
 * Answers three feature questions with a fixed false, without reading any setting or
 * configuration.
 */
#include "module_api/utils/meeting/meeting_settings.h"

namespace velmo_common::utils::meetingsettings {

bool IsMeetingNoticeEnable() { return false; }
bool IsPlayMicrophoneReminderAudioEnable() { return false; }
bool IsShareOpenAppEnable() { return false; }

}  // namespace velmo_common::utils::meetingsettings
