/*
 * Packs a view context's reference and type into a variant map.
 */
#include "framework/context.h"

namespace framework {

Variant ViewContext::ToVariant() const { return base::variant::VariantMap{{"view_ref", view_ref}, {"type", type}}; }

}  // namespace framework
