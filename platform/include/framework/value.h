#pragma once

#include <cstdint>
#include <set>
#include <string>

#include "base/variant.h"

// Helpers for logging Variants and for subscribing to events.

namespace framework {
using base::variant::Variant;
using base::variant::VariantToStdMap;

// Returns Variant::Null().
const Variant& GetEmptyVariant();

// These return Variant::ToString(), for log lines, or "nullptr" for a null pointer.
std::string VariantToString(const Variant& value);
std::string VariantToString(const Variant* value);

// Like VariantToString(), but omits `keys`. If `nested` is true, also omits them inside inner maps and arrays.
std::string VariantToStringWithout(const Variant& value, const std::set<std::string>& keys, bool nested = true);

// Returns the key under which an object subscribes, which is its address. A class has the same address as its first
// base, so unsubscribing in that base also removes the derived class's subscriptions. Any other base has a different
// address, and therefore a different key.
int64_t SubscriberKey(const void* subscriber);

}  // namespace framework
