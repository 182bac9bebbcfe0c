#pragma once

#include "framework/value.h"

// Makes Variant, the value type that modules exchange, available in both namespaces of the library.
namespace velmo_common::utils {
using base::variant::Variant;
using base::variant::VariantArray;
using base::variant::VariantMap;
using base::variant::VariantType;
}  // namespace velmo_common::utils

namespace velmo {
using base::variant::Variant;
using base::variant::VariantArray;
using base::variant::VariantMap;
using base::variant::VariantType;
}  // namespace velmo
