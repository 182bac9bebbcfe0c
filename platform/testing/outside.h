#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <typeindex>
#include <utility>
#include <vector>

#include "base/location.h"
#include "base/variant.h"
#include "testing/stage.h"
#include "util/stringhelp.h"

// Implements a platform operation whose real counterpart talks to something outside the library. OUTSIDE records the
// call, and returns `usual` unless a test has replaced the operation with Client::Answer():
//
//   std::string GetHostName() { return OUTSIDE(system::GetHostName, "localhost"); }
//   int IMeetingService::RemoveUser(const std::string& user_id, bool flag) {
//     return OUTSIDE(IMeetingService::RemoveUser, -1, user_id, flag);
//   }
//
// Qualify `operation` with only its class or innermost namespace, because tests look up calls by that name. `usual` is
// evaluated only if it is needed. May be used on any thread.
#define OUTSIDE(operation, usual, ...) OUTSIDE_OVERLOADED(&operation, #operation, usual __VA_OPT__(, ) __VA_ARGS__)

// Like OUTSIDE, for an overloaded operation. `pointer` must have the type of the intended overload.
#define OUTSIDE_OVERLOADED(pointer, name, usual, ...)                                                          \
  ::platform_test::outside::Ask(pointer, name, #__VA_ARGS__,                                                   \
                                [&]() -> typename ::platform_test::outside::Shape<decltype(pointer)>::Result { \
                                  return usual;                                                                \
                                } __VA_OPT__(, ) __VA_ARGS__)

namespace platform_test::outside {

// Describes the signature of a function or member function.
template <class Operation>
struct Shape;

template <class R, class... P>
struct Shape<R (*)(P...)> {
  using Result = R;
  using Function = std::function<R(P...)>;
  template <class A>
  static constexpr bool kTakes = std::is_invocable_r_v<R, A&, P...>;
};
template <class T, class R, class... P>
struct Shape<R (T::*)(P...)> : Shape<R (*)(P...)> {};
template <class T, class R, class... P>
struct Shape<R (T::*)(P...) const> : Shape<R (*)(P...)> {};

// ---- Replacements set by a test ----

// The type and bytes of the pointer to an operation.
using Key = std::pair<std::type_index, std::string>;

template <class Operation>
Key KeyOf(Operation operation) {
  return {typeid(Operation), std::string(reinterpret_cast<const char*>(&operation), sizeof operation)};
}

// Returns the replacement, a Shape<Operation>::Function, or null if there is none.
std::shared_ptr<void> FindAnswer(const Key& key);

void SetAnswer(Key key, std::shared_ptr<void> function);

// Replaces an operation. `answer` is either a function to call instead or a value to return.
template <class Operation, class A>
void Answer(Operation operation, A answer) {
  using Function = typename Shape<Operation>::Function;
  using Result = typename Shape<Operation>::Result;
  std::shared_ptr<Function> function;
  if constexpr (Shape<Operation>::template kTakes<A>) {
    function = std::make_shared<Function>(std::move(answer));
  } else if constexpr (std::is_copy_constructible_v<std::decay_t<Result>>) {
    function = std::make_shared<Function>(
        [kept = std::decay_t<Result>(std::move(answer))](auto&&...) -> Result { return kept; });
  } else {
    function = std::make_shared<Function>([answer](auto&&...) -> Result { return answer; });  // Null for a unique_ptr.
  }
  SetAnswer(KeyOf(operation), std::move(function));
}

// ---- Recording arguments ----

template <class T>
struct IsFunction : std::false_type {};
template <class F>
struct IsFunction<std::function<F>> : std::true_type {};

// Detects output buffers for strings and numbers. They are not recorded, because they are still uninitialized.
template <class T>
struct IsRoom : std::false_type {};
template <class T>
struct IsRoom<T*> : std::bool_constant<std::is_arithmetic_v<T> && !std::is_const_v<T>> {};

template <class T>
constexpr bool kIsLeftOut = IsFunction<T>::value || IsRoom<T>::value || std::is_same_v<T, base::Location>;

// True if `Variant Fields(const T&)` is declared in the namespace of T.
template <class T, class = void>
constexpr bool kHasFields = false;
template <class T>
constexpr bool kHasFields<T, std::void_t<decltype(Fields(std::declval<const T&>()))>> = true;

// These convert an argument for recording. UTF-16 strings become UTF-8, and vectors become arrays. A struct, or a
// pointer to one, becomes the map that Fields() returns. Other pointers are recorded as addresses.
template <class T>
Variant ToVariant(const T& value);
template <class T>
Variant ToVariant(const std::optional<T>& value);
template <class T>
Variant ToVariant(const std::shared_ptr<T>& value);
template <class T>
Variant ToVariant(const std::vector<T>& values);
template <class T>
Variant ToVariant(const std::map<std::string, T>& values);

template <class T>
Variant ToVariant(const std::optional<T>& value) {
  return value ? ToVariant(*value) : Variant();
}
template <class T>
Variant ToVariant(const std::shared_ptr<T>& value) {
  return Variant(static_cast<const void*>(value.get()));
}
template <class T>
Variant ToVariant(const std::vector<T>& values) {
  Variant array(base::variant::VariantType::kArray);
  for (const auto& value : values) array.Add(ToVariant(value));
  return array;
}
template <class T>
Variant ToVariant(const std::map<std::string, T>& values) {
  Variant map(base::variant::VariantType::kMap);
  for (const auto& [name, value] : values) map.Set(name, ToVariant(value));
  return map;
}
template <class T>
Variant ToVariant(const T& value) {
  if constexpr (std::is_convertible_v<T, const Variant*>) {
    return value ? *value : Variant();
  } else if constexpr (std::is_convertible_v<T, const char16_t*>) {
    return value ? util::stringhelp::UnicodeToUtf8(value) : std::string();
  } else if constexpr (std::is_same_v<T, std::u16string>) {
    return util::stringhelp::UnicodeToUtf8(value);
  } else if constexpr (std::is_convertible_v<T, Variant>) {
    return value;
  } else if constexpr (kHasFields<std::remove_pointer_t<T>> && std::is_pointer_v<T>) {
    return value ? Fields(*value) : Variant();
  } else if constexpr (std::is_pointer_v<T>) {
    return Variant(static_cast<const void*>(value));
  } else {
    return Fields(value);
  }
}

// Records a call. `names` lists the arguments as written in the source, such as "page, parameters". A trailing
// underscore is dropped from each name.
void Note(const std::string& operation, const std::string& names, std::vector<std::optional<Variant>> values);

template <class T>
std::optional<Variant> Noted(const T& value) {
  if constexpr (kIsLeftOut<T>) {
    return std::nullopt;
  } else {
    return ToVariant(value);
  }
}

// Like Ask(), but does not record the call. For operations that are so frequent that they would hide the other calls.
template <class Operation, class Usual, class... A>
auto Answered(Operation operation, Usual usual, A&&... arguments) -> typename Shape<Operation>::Result {
  // Keep the function alive while it runs, because it may replace itself.
  auto answer = std::static_pointer_cast<typename Shape<Operation>::Function>(FindAnswer(KeyOf(operation)));
  return answer ? (*answer)(std::forward<A>(arguments)...) : usual();
}

// Records the call, and then returns the result of the test's replacement or of `usual`.
template <class Operation, class Usual, class... A>
auto Ask(Operation operation, const char* name, const char* names, Usual usual, A&&... arguments) ->
    typename Shape<Operation>::Result {
  Note(name, names, {Noted<std::decay_t<A>>(arguments)...});
  return Answered(operation, usual, std::forward<A>(arguments)...);
}

}  // namespace platform_test::outside
