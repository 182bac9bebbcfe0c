#include "module_api/utils/meeting/configuration_update.h"

#include "module_api/utils/foundation/log.h"

namespace velmo_common::utils {

void MakeSetConfigVariant(const std::string& group, const Variant* values, Variant* body) {
  if (!body || !values || !values->IsMap()) {
    VELMO_LOG(Error) << "illegal param";
    return;
  }
  (*body)["update_groups"].Set(group, *values);
}

}  // namespace velmo_common::utils
