#include "module_api/utils/text/json_text.h"

std::string VariantToStyledJsonString(const base::variant::Variant& value) { return value.ToJson().ToStyledString(); }
