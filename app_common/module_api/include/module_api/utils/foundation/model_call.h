#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <type_traits>
#include <utility>

#include "framework/model.h"
#include "framework/module.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Helpers for calling models and services, the objects through which the client's modules offer numbered functions. The
// constants for those functions are in framework/models/<model>.h. Each constant also identifies its model:
//
//   int count = AskModel<int>(models::members::kGetUserCount);
//   bool host = AskModelMap(models::members::kGetSelf).GetBoolean("host");
//   auto name = AskModel<std::string>(models::members::kGetDisplayName, "", VariantMap{{"unique_id", id}});
//
// A missing model counts as a failed call. Main thread only.
namespace velmo_common::utils {

// Calls `function` and returns its result as a bool, int, unsigned, int64_t, uint64_t, double, std::string or Variant.
// The model receives a result that is preset to `def`. Returns `def` if the call fails or leaves a null result.
// Functions described as "the call's bool" write no bool into the result; use CallModel() for them.
template <class T, class Function, class = decltype(ModelOf(Function()))>
T AskModel(Function function, T def = T(), const Variant& parameter = Variant::Null());

// Like AskModel(), but returns the result even if Call() returns false. Some functions need this: kQueryAuthData
// returns false while nobody is logged in, but still describes a failed or pending login.
template <class T, class Function, class = decltype(ModelOf(Function()))>
T ReadModelAnswer(Function function, T def = T(), const Variant& parameter = Variant::Null());

// Calls `function` and returns whether it succeeded. Some models reply by writing into `parameter`; for those, the
// object passed must not be declared const. `result` may be null.
template <class Function, class = decltype(ModelOf(Function()))>
bool CallModel(Function function, const Variant& parameter = Variant::Null(), Variant* result = nullptr);

// Like AskModel(), ReadModelAnswer() and CallModel(), but the result is preset to an empty map. Use these for functions
// that add members to the result instead of replacing it. AskModelMap() returns an empty map if the call fails, and
// CallModelWithMap() discards the result.
template <class Function, class = decltype(ModelOf(Function()))>
Variant AskModelMap(Function function, const Variant& parameter = Variant::Null());
template <class Function, class = decltype(ModelOf(Function()))>
Variant ReadModelMap(Function function, const Variant& parameter = Variant::Null());
template <class Function, class = decltype(ModelOf(Function()))>
bool CallModelWithMap(Function function, const Variant& parameter = Variant::Null());

// Returns whether the client provides the model or service `model`.
VELMO_EXPORT bool HasModel(int model);

// Like AskModel() and CallModel(), for a model id that is only known at run time.
template <class T>
T AskModelByNumber(int model, int function, T def = T(), const Variant& parameter = Variant::Null());
VELMO_EXPORT bool CallModelByNumber(int model, int function, const Variant& parameter = Variant::Null(),
                                    Variant* result = nullptr);

// ---- Less common operations ----

// Calls the function and returns its result, or null if the model is missing or the call fails. `params` may be null.
VELMO_EXPORT std::unique_ptr<Variant> GetModelProperty(int model_id, int function_id, const Variant* params);

// Returns null if the runtime, its registry or the model is missing.
VELMO_EXPORT framework::Model* GetModuleModelFromRuntime(framework::module::IModuleRuntime* runtime, int model_id);

// Removes the event subscriptions of `subscriber`, a framework::SubscriberKey(), except those with a priority.
VELMO_EXPORT void UnsubscribeModel(int model_id, int64_t subscriber);

// Removes the subscriptions of `subscriber` that have a priority (see framework::PriorityModel).
VELMO_EXPORT void UnsubscribeModuleEvents(int model_id, int64_t subscriber);

// ---- Values ----

// Converts `value` to one of the types that AskModel() supports, using Variant's As...() conversions. Other types do
// not compile.
template <class T>
T VariantAs(const Variant& value) {
  if constexpr (std::is_same_v<T, bool>)
    return value.AsBoolean();
  else if constexpr (std::is_same_v<T, int32_t>)
    return value.AsInt32();
  else if constexpr (std::is_same_v<T, uint32_t>)
    return value.AsUint32();
  else if constexpr (std::is_same_v<T, int64_t>)
    return value.AsInteger();
  else if constexpr (std::is_same_v<T, uint64_t>)
    return value.AsUint64();
  else if constexpr (std::is_same_v<T, double>)
    return value.AsDouble();
  else if constexpr (std::is_same_v<T, std::string>)
    return value.AsStr();
  else
    return value;
}

// Returns `map[key]` converted to T, or `def` if it is missing or null. Unlike Variant::GetInt32() and its siblings,
// returns 0, false or "" if the value can't be converted.
template <class T>
T GetMapValueOrDefault(const Variant& map, const char* key, const T& def) {
  const Variant& value = map.Get(key);
  return value.IsNull() ? def : VariantAs<T>(value);
}

VELMO_EXPORT void SetVariantIntField(Variant& map, const char* key, const int& value);
VELMO_EXPORT void JsonValueToVariant(const base::json::JsonValue& json, Variant& out);

// Does nothing if `to` is null.
VELMO_EXPORT void CopyVariantOut(const Variant& from, Variant* to);

// ---- Implementation ----

template <class T>
T TakeAnswer(Variant answer, T def) {
  if (answer.IsNull()) return def;
  if constexpr (std::is_same_v<T, Variant>)
    return answer;  // Moved, because records and lists can be large.
  else
    return VariantAs<T>(answer);
}

// The result starts as the default, because a model may inspect its type.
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

template <class Function, class>
Variant AskModelMap(Function function, const Variant& parameter) {
  return AskModel<Variant>(function, VariantMap{}, parameter);
}

template <class Function, class>
Variant ReadModelMap(Function function, const Variant& parameter) {
  return ReadModelAnswer<Variant>(function, VariantMap{}, parameter);
}

template <class Function, class>
bool CallModelWithMap(Function function, const Variant& parameter) {
  Variant result = VariantMap{};
  return CallModel(function, parameter, &result);
}

}  // namespace velmo_common::utils
