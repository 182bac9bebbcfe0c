#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/utils/media/device_state.h"

// Reports what keeps the microphone or the speaker from working: a missing permission or a failed device. See also
// GetDeviceExceptionInfo() in device_state.h. Main thread only.
namespace velmo_common::utils::audio {

// Sets "mic_accessible" (bool) and "mic_state" (int32: 1 granted, 0 undecided, otherwise refused) in `out`. Returns
// false and leaves it unchanged on failure. `params` may be null; its "from" names the caller.
VELMO_EXPORT bool GetMicAccessibility(const Variant* params, Variant* out);

// Fills `data` for the alert about missing microphone access: its texts, and the command that opens the system's
// privacy settings.
VELMO_EXPORT void MakeMicNotAccessData(Variant& data);

VELMO_EXPORT void RaiseMicNotAccessAlert();

// Returns whether the microphone is still being switched on.
VELMO_EXPORT bool IsMicOnLoading();

VELMO_EXPORT bool HasAudioDeviceException();
VELMO_EXPORT void TryShowDeviceExceptionAlert();

// Returns whether the server has enabled the new style of the device failure alert.
VELMO_EXPORT bool IsNewAudioDeviceExceptionOpen();

}  // namespace velmo_common::utils::audio
