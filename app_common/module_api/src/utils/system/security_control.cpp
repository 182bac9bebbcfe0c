#include "module_api/utils/system/security_control.h"

#include "framework/models/security_control.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo_common::utils::security_control {

using velmo::SecurityControl::ControlItem;

bool IsUnderSecurityControl(ControlItem item) {
  const auto result = ReadModelAnswer<Variant>(models::security_control::kIsUnderControl, {}, item);
  return result.IsBoolean() && result.AsBoolean();
}

ControlInfo GetSecurityControlInfo(ControlItem item) {
  const Variant info = GetSecurityControlInfoMap(item);
  return {info.GetBoolean("is_under_control"), info.GetString("control_tip")};
}

Variant GetSecurityControlInfoMap(ControlItem item) {
  return ReadModelAnswer<Variant>(models::security_control::kGetControlInfo, {}, item);
}

}  // namespace velmo_common::utils::security_control
