#pragma once

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// The meeting shrunk into a small floating window (picture in picture), from which the user may switch to another one.
// Main looper.
namespace velmo_common::utils::pip {

VELMO_EXPORT bool IsSupportPip();             // always true
VELMO_EXPORT bool IsAllowSwitchAllMeeting();  // always true

// The question whether to leave the running meeting for `meeting`, whose item may be null. The caller adds what follows
// the answer, and shows it.
VELMO_EXPORT void BuildSwitchAlert(framework::UIViewModel::AlertBuilder* alert, const Variant* meeting);

}  // namespace velmo_common::utils::pip
