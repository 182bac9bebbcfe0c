/*
 * Looks up texts by id in the shared resource object, and returns them as they are or wrapped in a
 * formatter.
 */
#include "module_api/utils/foundation/localized_text.h"

#include "module_api/framework/resource.h"

namespace velmo_common::utils {

std::string GetLocalizedString(int string_id) { return framework::Resource::GetInstance()->GetString(string_id); }

framework::StringFormatter FormatString(int string_id) {
  return framework::StringFormatter(GetLocalizedString(string_id));
}

}  // namespace velmo_common::utils
