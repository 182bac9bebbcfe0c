#include "framework/context.h"

namespace framework {

Variant ViewContext::ToVariant() const {
  Variant map;
  map.Set("view_ref", view_ref);
  map.Set("type", type);
  return map;
}

}  // namespace framework
