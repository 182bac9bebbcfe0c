#include "module_api/utils/system/scheme_view.h"

#include "framework/models/page_scheme.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo_common::utils {

bool GetSchemeView(const std::string& scheme, Variant& out) {
  const auto result = ReadModelAnswer<Variant>(models::page_scheme::kGetSchemeView, {}, VariantMap{{"scheme", scheme}});
  if (!result.Has("scheme_view")) return false;
  out = result["scheme_view"];
  return true;
}

bool CaptureSchemeViewImage(const std::string& scheme, Variant* out) {
  return CallModel(models::page_scheme::kCaptureSchemeView, VariantMap{{"scheme", scheme}}, out);
}

}  // namespace velmo_common::utils
