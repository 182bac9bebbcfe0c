/*
 * Finds models and services by numeric id and calls their functions with Variant parameters.
 * HasModel(), CallModelByNumber() and GetModelProperty() go through FindModelOrService() and so
 * accept both kinds, while the unsubscribe functions look up models only.
 */
#include "module_api/utils/foundation/model_call.h"

namespace velmo_common::utils {
namespace {

// Ids below this value identify services.
constexpr int kFirstModel = 100;

framework::Service* FindModelOrService(int id) {
  if (id < kFirstModel) return framework::module::GetAppModuleService(id);
  return framework::module::GetAppModuleModel(id);
}

}  // namespace

bool HasModel(int model) { return FindModelOrService(model) != nullptr; }

bool CallModelByNumber(int model, int function, const Variant& parameter, Variant* result) {
  framework::Service* target = FindModelOrService(model);
  // Addresses are compared, so only the shared Null() object means "no parameter". Another Variant
  // that happens to hold null is still passed on. If there is no target, `result` stays untouched.
  return target && target->Call(function, &parameter == &Variant::Null() ? nullptr : &parameter, result);
}

// Null means that the call failed. A call that succeeds without writing a result gives a default
// Variant instead.
std::unique_ptr<Variant> GetModelProperty(int model_id, int function_id, const Variant* params) {
  auto result = std::make_unique<Variant>();
  if (!CallModelByNumber(model_id, function_id, params ? *params : Variant::Null(), result.get())) return nullptr;
  return result;
}

framework::Model* GetModuleModelFromRuntime(framework::module::IModuleRuntime* runtime, int model_id) {
  auto* registry = runtime ? runtime->GetModelRegistry() : nullptr;
  return registry ? registry->Get(model_id) : nullptr;
}

void UnsubscribeModel(int model_id, int64_t subscriber) {
  if (auto* model = framework::module::GetAppModuleModel(model_id)) model->Unsubscribe(subscriber);
}

void UnsubscribeModuleEvents(int model_id, int64_t subscriber) {
  // The cast also accepts null, so a missing model and one without priority events both end in
  // doing nothing.
  auto* model = dynamic_cast<framework::PriorityModel*>(framework::module::GetAppModuleModel(model_id));
  if (model) model->PriorityUnsubscribe(subscriber);
}

void SetVariantIntField(Variant& map, const char* key, const int& value) { map.Set(key, value); }
void JsonValueToVariant(const base::json::JsonValue& json, Variant& out) { out = Variant::FromJson(json); }
void CopyVariantOut(const Variant& from, Variant* to) {
  if (to) *to = Variant(from);
}

}  // namespace velmo_common::utils
