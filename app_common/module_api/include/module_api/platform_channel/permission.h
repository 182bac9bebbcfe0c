#pragma once

#include <cstdint>
#include <string>

#include "base/future.h"
#include "framework/context.h"
#include "module_api/export.h"

// Queries and requests system permissions through the client's native host. Main thread only.
namespace platform_channel::permission {

enum class Permissions : int32_t { kCamera = 1, kMicrophone = 2, kNotification = 4 };

// The host defines the other values of `permission_status`.
constexpr int64_t kPermissionGranted = 1;

struct PermissionStatusInfo {
  int64_t code = 0;
  int64_t permission_status = 0;
  std::string message;
};

// The texts of the host's permission dialog.
struct PermissionDialogInfo {
  std::string content;
  std::string rationale_content;
  std::string title;
  std::string positive;
  std::string negative;
};

// Returns code -1 and status 0 if the host has no result.
VELMO_EXPORT PermissionStatusInfo GetPermissionStatus(const framework::ViewContext& view_context,
                                                      const Permissions& permission);

VELMO_EXPORT bool IsCameraAccessible(const framework::ViewContext& view_context);
VELMO_EXPORT bool IsMicAccessible(const framework::ViewContext& view_context);
VELMO_EXPORT bool IsNotificationAccessible(const framework::ViewContext& view_context);

// Shows the host's guide for granting access to the microphone.
VELMO_EXPORT void MicNotAccessAlert(const framework::ViewContext& view_context, const std::string& guide_title,
                                    const std::string& guide_text, const std::string& cancel_button_text,
                                    const std::string& confirm_button_text);

// Asks the user for `permission`. The future completes on the calling thread. If the call fails, the status is 0 and
// the code is 1, or -1 if the host replied without a result. There is no timeout. Cancelling the future does not cancel
// the request at the host.
VELMO_EXPORT base::threading::Future<PermissionStatusInfo> RequestPermission(const framework::ViewContext& view_context,
                                                                             const Permissions& permission,
                                                                             PermissionDialogInfo dialog);

}  // namespace platform_channel::permission
