/*
 * Turns variants into readable text, optionally without some keys, and subscriber addresses into
 * integer keys.
 */
#include "framework/value.h"

#include "base/walk.h"

namespace framework {

const Variant& GetEmptyVariant() { return Variant::Null(); }

std::string VariantToString(const Variant& value) { return value.ToString(); }

std::string VariantToString(const Variant* value) { return value ? value->ToString() : "nullptr"; }

std::string VariantToStringWithout(const Variant& value, const std::set<std::string>& keys, bool nested) {
  // Remove() changes the variant it is called on, so the keys are taken from a copy. Without
  // `nested`, only the top level loses them.
  Variant shown = value;
  const auto remove = [&keys](Variant& part) {
    for (const std::string& key : keys) part.Remove(key);
  };
  if (nested) {
    base::variant::Walk(shown, remove);
  } else {
    remove(shown);
  }
  return shown.ToString();
}

int64_t SubscriberKey(const void* subscriber) { return reinterpret_cast<intptr_t>(subscriber); }

}  // namespace framework
