#include "services/request_helpers.h"

#include "base/variant.h"
#include "velmosdk/environment.h"

namespace velmo {

using base::json::JsonValue;
using velmosdk::plugin::VelmoSignalRequest;

VelmoSignalRequest* PreparePost(VelmoSignalRequest* request, const std::string& url) {
  return request->SetUrl(url)->SetMethod(velmosdk::kCGIRequestMethodPost)->WithAppUid(true)->WithCommonParams(true);
}

void ReadField(const JsonValue& object, const char* key, int32_t& field) {
  if (const JsonValue value = object[key]; value.IsInteger()) field = static_cast<int32_t>(value.AsInteger());
}

void ReadField(const JsonValue& object, const char* key, std::string& field) {
  if (const JsonValue value = object[key]; value.IsString()) field = value.AsString();
}

std::string ToLogText(const JsonValue& json) {
  const auto value = base::variant::Variant::FromJson(json);
  return velmosdk::utils::safety::VariantToSafeString(&value);
}

}  // namespace velmo
