#pragma once

#include <functional>
#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Brings a side-bar web app into a collaboration. Main thread only.
namespace velmo_common::utils::collaboration {

// Decides whether another app may be opened. If the user has not joined a collaboration, `callback` immediately
// receives true. Otherwise an alert asks the user to end or leave the collaboration, and `callback` receives their
// choice. If that collaboration has ended or been replaced by the time they confirm, the check starts over. `callback`
// is not called if `view_model` is destroyed first.
//
// `app_info` is not copied, only passed back. The caller must keep it alive until `callback` has run.
VELMO_EXPORT void CheckCollaborationOpenNewApp(const Variant* app_info, framework::UIViewModel* view_model,
                                               std::function<void(bool may_open, const Variant* app_info)>&& callback);

// Opens the app in the presenter's big view, or moves it there if it is already open. Returns whether it is there now.
// In a meeting with a custom layout, only shows the user why this is not possible.
VELMO_EXPORT bool OpenAppForCollaborationWithAppInfo(const Variant& app_info);

// Like OpenAppForCollaborationWithAppInfo(), for an app that the side bar already knows.
VELMO_EXPORT bool OpenAppForCollaboration(const std::string& open_app_id);

}  // namespace velmo_common::utils::collaboration
