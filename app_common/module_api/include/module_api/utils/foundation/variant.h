#pragma once

#include "framework/value.h"

// The value in which the client's modules talk to each other, by its short name in both namespaces of the library.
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
