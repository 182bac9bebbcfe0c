#pragma once

#include <cstdint>
#include <set>
#include <string>

#include "base/variant.h"

namespace framework {
using base::variant::Variant;
using base::variant::VariantToStdMap;

const Variant& GetEmptyVariant();  // Variant::Null()

// ToString for log lines; "nullptr" for a null pointer.
std::string VariantToString(const Variant& value);
std::string VariantToString(const Variant* value);
// The same without these keys; `nested`: without them in inner maps and arrays too.
std::string VariantToStringWithout(const Variant& value, const std::set<std::string>& keys, bool nested = true);

// The key under which an object subscribes: its own address. A class and its first base share it, so a base also drops
// what a derived class subscribed; `this` of a further base is another key.
int64_t SubscriberKey(const void* subscriber);
}  // namespace framework
