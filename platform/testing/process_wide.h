#pragma once

#include <functional>
#include <type_traits>
#include <utility>

// The objects that a process has once. They are never destroyed, because destructors of static objects still use them.
// Any thread may ask for one; what several threads use has a lock of its own.
namespace platform_test {

// Stays as it is from play to play.
template <class T>
T* Own() {
  static auto* own = new T;
  return own;
}

void AtReset(std::function<void()> reset);  // for Table only
void Reset();                               // a play is over

template <class T, class = void>
constexpr bool kHasReset = false;
template <class T>
constexpr bool kHasReset<T, std::void_t<decltype(std::declval<T&>().Reset())>> = true;

// Is as new after each play: made anew, or by its own Reset() where a lock has to stay.
template <class T>
T& Table() {
  static auto* table = [] {
    auto* made = new T;
    AtReset([made] {
      if constexpr (kHasReset<T>) {
        made->Reset();
      } else {
        [[maybe_unused]] T gone = std::exchange(*made, T());  // what goes may still look in here
      }
    });
    return made;
  }();
  return *table;
}

}  // namespace platform_test
