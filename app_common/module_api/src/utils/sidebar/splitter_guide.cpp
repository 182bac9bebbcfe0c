#include "module_api/utils/sidebar/splitter_guide.h"

#include "framework/models/sidebar_apps.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo_common::utils {

bool ShowSidebarSpliterGuideTips(const Variant& parameters) {
  CallModel(models::sidebar_apps::kShowSplitterGuideTips, parameters);
  return true;
}

}  // namespace velmo_common::utils
