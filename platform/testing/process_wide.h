#pragma once

#include <functional>
#include <type_traits>
#include <utility>

// Process-wide objects of the platform. They are never destroyed, because destructors of static objects may still use
// them. Any thread may get one, but an object that several threads use needs its own lock.
namespace platform_test {

// Returns the instance of T, which keeps its state between tests.
template <class T>
T* Own() {
  static auto* own = new T;
  return own;
}

// Registers a function for Reset() to call. Only for use by Table().
void AtReset(std::function<void()> reset);

// Resets every Table(). Called when a Client is destroyed.
void Reset();

template <class T, class = void>
constexpr bool kHasReset = false;
template <class T>
constexpr bool kHasReset<T, std::void_t<decltype(std::declval<T&>().Reset())>> = true;

// Returns the instance of T, which is reset after each test. It is replaced with T(), unless T has a Reset() method, as
// types that contain a mutex must.
template <class T>
T& Table() {
  static auto* table = [] {
    auto* made = new T;
    AtReset([made] {
      if constexpr (kHasReset<T>) {
        made->Reset();
      } else {
        [[maybe_unused]] T released = std::exchange(*made, T());  // The old value's destructor may access the table.
      }
    });
    return made;
  }();
  return *table;
}

}  // namespace platform_test
