#pragma once

#include <string>

#include "base/variant.h"
#include "module_api/export.h"

// Returns `value` as indented JSON, or as compact JSON if it is nested more than ten levels deep.
VELMO_EXPORT std::string VariantToStyledJsonString(const base::variant::Variant& value);
