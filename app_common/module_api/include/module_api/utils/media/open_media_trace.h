#pragma once

#include "module_api/export.h"

// Measures how long it takes to open the camera or the microphone. A trace observes four steps: the permission check,
// the request to start sending, the server's response and the media engine's result. If all succeed, it reports their
// durations in one analytics event. It never affects the opening itself. Main thread only.
namespace velmo_common::utils {

// Call these just before AccessCamera() or AccessMic(), which perform the permission check. A trace that is still
// running is dropped without a report. They return false if the platform provides no state machine. The argument is
// ignored.
VELMO_EXPORT bool StartVideoStateMachine(bool unused);
VELMO_EXPORT bool StartAudioStateMachine(bool unused);

}  // namespace velmo_common::utils
