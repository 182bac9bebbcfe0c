#pragma once

#include <cstdint>

#include "module_api/export.h"

// Finds view models that outlive the scene in which they were created. A scene is a user workflow, such as scheduling a
// meeting:
//
//   VmLeakBeginScene(VMSceneName::kScheduleMeeting);
//   ...  // The scene's pages are opened and closed.
//   VmLeakEndScene(VMSceneName::kScheduleMeeting, reason);
//
// View models that are still alive 1.8 seconds after the end are reported as an analytics event and in the log. From
// the first scene on, view-model calls that take more than 100 ms are reported too.
//
// Does nothing in the international edition or if the platform's switch is off. The switch is read once per process.
// Main thread only.
namespace velmo_common::utils::vmleak {

enum class VMSceneName : int32_t { kJoinLeaveMeeting = 1, kScheduleMeeting = 2, kMeetingSetting = 3 };

// The caller defines the values. They appear in the report.
enum class VMLeakSceneReason : int32_t {};

// Scenes nest, and a new view model belongs to the innermost one. Beginning the innermost scene again restarts it. The
// call is ignored while the check of an ended scene is pending.
VELMO_EXPORT void VmLeakBeginScene(VMSceneName scene);

// The call is ignored if `scene` is not the innermost one, or while the check of an ended scene is pending.
VELMO_EXPORT void VmLeakEndScene(VMSceneName scene, VMLeakSceneReason reason);

}  // namespace velmo_common::utils::vmleak
