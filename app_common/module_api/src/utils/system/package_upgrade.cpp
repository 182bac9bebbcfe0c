#include "module_api/utils/system/package_upgrade.h"

#include "framework/models/package_upgrade.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo_common::utils::package_upgrade {

bool CheckUpgrade(const Variant* parameters, Variant* result) {
  return CallModel(models::package_upgrade::kCheckUpgrade, parameters ? *parameters : Variant::Null(), result);
}

}  // namespace velmo_common::utils::package_upgrade
