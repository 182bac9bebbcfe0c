#include "framework/value.h"

#include "base/walk.h"

namespace framework {

const Variant& GetEmptyVariant() { return Variant::Null(); }

std::string VariantToString(const Variant& value) { return value.ToString(); }

std::string VariantToString(const Variant* value) { return value ? value->ToString() : "nullptr"; }

std::string VariantToStringWithout(const Variant& value, const std::set<std::string>& keys) {
  Variant shown = value;
  base::variant::Walk(shown, [&keys](Variant& part) {
    for (const std::string& key : keys) part.Remove(key);
  });
  return shown.ToString();
}

int64_t SubscriberKey(const void* subscriber) { return reinterpret_cast<intptr_t>(subscriber); }

}  // namespace framework
