#pragma once

#include "framework/context.h"
#include "framework/view_model.h"
#include "module_api/export.h"

// Announces in-meeting actions to analytics, to the in-meeting module and to the user. Main thread only.
namespace velmo_common::utils::inmeeting {

// Reports the user's answer to the dialog that stops the AI assistant.
VELMO_EXPORT void ReportAiAssistantStopEventLog(bool cancelled);

// Notifies the in-meeting module that a view model of kind `vm_type` started or moved to the background or foreground.
VELMO_EXPORT void SetCurrentVmLifecycleState(int vm_type, framework::ViewLifecycle state);

// Shows a toast that describes the new limit on who may join. Shows nothing if that limit also disables joining with
// several devices; ShowJoinLimitAndMultiDeviceJoinToastIfNeeded() covers that case. `view_model` may be null.
VELMO_EXPORT void ShowJoinLimitTypeChangeToast(framework::UIViewModel* view_model, int type);

}  // namespace velmo_common::utils::inmeeting
