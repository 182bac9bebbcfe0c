#include "module_api/utils/meeting/language.h"

#include "framework/models/client_language.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo_common::utils {

std::string GetCurrentLanguage() {
  return AskModel<Variant>(models::client_language::kGetLanguage).GetString("language", "zh-cn");
}

}  // namespace velmo_common::utils
