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

// A way out is an operation that asks or tells somebody outside the library. Its body is one line, which notes the call
// and gives the usual answer, or the one that a test has set:
//
//   std::string GetHostName() { return OUTSIDE(system::GetHostName, "localhost"); }
//   int IMeetingService::RemoveUser(const std::string& user_id, bool flag) {
//     return OUTSIDE(IMeetingService::RemoveUser, -1, user_id, flag);
//   }
//
// Operations are named with just their class or innermost namespace: this is the name under which a test finds the
// call. The usual answer is an expression that is only evaluated when it is needed. Any thread.
#define OUTSIDE(operation, usual, ...) OUTSIDE_OVERLOADED(&operation, #operation, usual __VA_OPT__(, ) __VA_ARGS__)

// The same for an operation with overloads: `pointer` is cast to the one that is meant.
#define OUTSIDE_OVERLOADED(pointer, name, usual, ...)                                                          \
  ::platform_test::outside::Ask(pointer, name, #__VA_ARGS__,                                                   \
                                [&]() -> typename ::platform_test::outside::Shape<decltype(pointer)>::Result { \
                                  return usual;                                                                \
                                } __VA_OPT__(, ) __VA_ARGS__)

namespace platform_test::outside {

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

// ---- The answers that a test has set ----

using Key = std::pair<std::type_index, std::string>;  // type and bytes of the pointer to the operation
template <class Operation>
Key KeyOf(Operation operation) {
  return {typeid(Operation), std::string(reinterpret_cast<const char*>(&operation), sizeof operation)};
}
std::shared_ptr<void> FindAnswer(const Key& key);  // the std::function of the operation's shape, or empty
void SetAnswer(Key key, std::shared_ptr<void> function);

// `answer`: a function that takes the operation's place, or a value that it answers from now on.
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
    function = std::make_shared<Function>([answer](auto&&...) -> Result { return answer; });  // null for a unique_ptr
  }
  SetAnswer(KeyOf(operation), std::move(function));
}

// ---- The arguments as a test reads them ----

template <class T>
struct IsFunction : std::false_type {};
template <class F>
struct IsFunction<std::function<F>> : std::true_type {};
// Where an operation writes a text or a number stands nothing yet.
template <class T>
struct IsRoom : std::false_type {};
template <class T>
struct IsRoom<T*> : std::bool_constant<std::is_arithmetic_v<T> && !std::is_const_v<T>> {};
template <class T>
constexpr bool kIsLeftOut = IsFunction<T>::value || IsRoom<T>::value || std::is_same_v<T, base::Location>;

// Values as they are, wide text as UTF-8, lists as arrays. A record, or a pointer to one, is the map of its fields,
// which `Variant Fields(const Record&)` answers beside the record's type. Other pointers are addresses.
template <class T, class = void>
constexpr bool kHasFields = false;
template <class T>
constexpr bool kHasFields<T, std::void_t<decltype(Fields(std::declval<const T&>()))>> = true;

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

// `names`: the arguments as they stand in the source, "page, parameters". A member's underscore is dropped.
void Note(const std::string& operation, const std::string& names, std::vector<std::optional<Variant>> values);

template <class T>
std::optional<Variant> Noted(const T& value) {
  if constexpr (kIsLeftOut<T>) {
    return std::nullopt;
  } else {
    return ToVariant(value);
  }
}

// The answer without the note, for what is asked at every step and would bury the other calls.
template <class Operation, class Usual, class... A>
auto Answered(Operation operation, Usual usual, A&&... arguments) -> typename Shape<Operation>::Result {
  // Held while it runs, because it may set another answer in its own place.
  auto answer = std::static_pointer_cast<typename Shape<Operation>::Function>(FindAnswer(KeyOf(operation)));
  return answer ? (*answer)(std::forward<A>(arguments)...) : usual();
}

template <class Operation, class Usual, class... A>
auto Ask(Operation operation, const char* name, const char* names, Usual usual, A&&... arguments) ->
    typename Shape<Operation>::Result {
  Note(name, names, {Noted<std::decay_t<A>>(arguments)...});
  return Answered(operation, usual, std::forward<A>(arguments)...);
}

}  // namespace platform_test::outside
