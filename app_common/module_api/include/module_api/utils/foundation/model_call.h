#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <type_traits>
#include <utility>

#include "framework/model.h"
#include "framework/module.h"
#include "module_api/utils/foundation/variant.h"

// Asking the client's module models and services. A function is named as in framework/models/<model>.h and knows its
// model; a model that is missing counts as a failed call. Main looper.
namespace velmo_common::utils {

// The answer as a bool, int, unsigned, int64_t, uint64_t, double, std::string or Variant, converted as the readers of
// Variant do. `def` when the model, the call or the value is missing.
//
//   int count = AskModel<int>(models::members::kGetUserCount);
//   bool host = AskModel<Variant>(models::members::kGetSelf).GetBoolean("host");
//   auto name = AskModel<std::string>(models::members::kGetDisplayName, "", VariantMap{{"unique_id", id}});
template <class T, class Function, class = decltype(ModelOf(Function()))>
T AskModel(Function function, T def = T(), const Variant& parameter = Variant::Null());

// The same, whatever the call's own bool says. Some functions say no and answer all the same: a login that has failed
// or is under way stands in the answer of authorization's kQueryAuthData, which is false while nobody is logged in.
template <class T, class Function, class = decltype(ModelOf(Function()))>
T ReadModelAnswer(Function function, T def = T(), const Variant& parameter = Variant::Null());

// The call's own bool: for requests, and for questions that it answers. A failed call leaves `result` as it was.
// Some models write their answer into the parameter: then pass an object of your own.
template <class Function, class = decltype(ModelOf(Function()))>
bool CallModel(Function function, const Variant& parameter = Variant::Null(), Variant* result = nullptr);

// The same where several models share one set of functions, or the number comes from outside.
template <class T>
T AskModelByNumber(int model, int function, T def = T(), const Variant& parameter = Variant::Null());
bool CallModelByNumber(int model, int function, const Variant& parameter = Variant::Null(), Variant* result = nullptr);

// ---- Rarer ----

// Empty when the model is missing or the call failed.
std::unique_ptr<Variant> GetModelProperty(int model_id, int function_id, const Variant* params);
// Null when the runtime, its registry or the model is missing.
framework::Model* GetModuleModelFromRuntime(framework::module::IModuleRuntime* runtime, int model_id);
// Drop all that the key has subscribed on a model: on its ordinary channel, and on its priority channel.
void UnsubscribeModel(int model_id, int64_t subscriber);
void UnsubscribeModuleEvents(int model_id, int64_t subscriber);

// ---- Values ----

// The value as one of the types above, converted as the readers of Variant do.
template <class T>
T VariantAs(const Variant& value) {
  if constexpr (std::is_same_v<T, bool>) return value.AsBoolean();
  if constexpr (std::is_same_v<T, int32_t>) return value.AsInt32();
  if constexpr (std::is_same_v<T, uint32_t>) return value.AsUint32();
  if constexpr (std::is_same_v<T, int64_t>) return value.AsInteger();
  if constexpr (std::is_same_v<T, uint64_t>) return value.AsUint64();
  if constexpr (std::is_same_v<T, double>) return value.AsDouble();
  if constexpr (std::is_same_v<T, std::string>) return value.AsStr();
  if constexpr (std::is_same_v<T, Variant>) return value;
}

// The member as T, whatever its kind; `def` when it is missing or null. Unlike map.GetInt32(key, def) and its like,
// which answer `def` for every member of another kind.
template <class T>
T GetMapValueOrDefault(const Variant& map, const char* key, const T& def) {
  const Variant& value = map.Get(key);
  return value.IsNull() ? def : VariantAs<T>(value);
}

void SetVariantIntField(Variant& map, const char* key, const int& value);
void JsonValueToVariant(const base::json::JsonValue& json, Variant& out);
void CopyVariantOut(const Variant& from, Variant* to);

// ---- Implementation ----

template <class T>
T TakeAnswer(Variant answer, T def) {
  if (answer.IsNull()) return def;
  if constexpr (std::is_same_v<T, Variant>)
    return answer;  // moved: records and lists can be large
  else
    return VariantAs<T>(answer);
}

// Both start with the default in the answer, because models may look at the kind that is expected.
template <class T>
T AskModelByNumber(int model, int function, T def, const Variant& parameter) {
  Variant answer(def);
  return CallModelByNumber(model, function, parameter, &answer) ? TakeAnswer(std::move(answer), std::move(def)) : def;
}

template <class T, class Function, class>
T ReadModelAnswer(Function function, T def, const Variant& parameter) {
  Variant answer(def);
  CallModelByNumber(ModelOf(function), function, parameter, &answer);
  return TakeAnswer(std::move(answer), std::move(def));
}

template <class T, class Function, class>
T AskModel(Function function, T def, const Variant& parameter) {
  return AskModelByNumber<T>(ModelOf(function), function, std::move(def), parameter);
}

template <class Function, class>
bool CallModel(Function function, const Variant& parameter, Variant* result) {
  return CallModelByNumber(ModelOf(function), function, parameter, result);
}

}  // namespace velmo_common::utils
