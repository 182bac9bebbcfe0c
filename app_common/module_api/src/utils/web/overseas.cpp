#include "module_api/utils/web/overseas.h"

namespace velmo_common::utils::overseas {

bool needCheckPolicyUpdate() { return false; }

}  // namespace velmo_common::utils::overseas
