#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"
#include "velmosdk/client_types.h"

// Reports which features a security policy restricts. Without the security-control model, nothing is restricted. Main
// thread only.
namespace velmo_common::utils::security_control {

struct ControlInfo {
  bool is_under_control = false;
  std::string control_tip;  // Explains the restriction to the user.
};

VELMO_EXPORT bool IsUnderSecurityControl(velmo::SecurityControl::ControlItem item);
VELMO_EXPORT ControlInfo GetSecurityControlInfo(velmo::SecurityControl::ControlItem item);

// Returns the model's record {is_under_control, control_tip}, or null if there is none.
VELMO_EXPORT Variant GetSecurityControlInfoMap(velmo::SecurityControl::ControlItem item);

}  // namespace velmo_common::utils::security_control
