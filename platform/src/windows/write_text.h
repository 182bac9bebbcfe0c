#pragma once

#include <cstddef>
#include <string>

namespace windows {

// Copies as much of `text` as fits into a buffer of `room` characters, followed by a NUL. Returns the number of
// characters copied, excluding the NUL. Writes nothing if `room` is 0.
template <class Character>
size_t WriteText(const std::basic_string<Character>& text, Character* out, size_t room) {
  if (room == 0) return 0;
  size_t length = text.copy(out, room - 1);
  out[length] = 0;
  return length;
}

template <class Character, size_t kRoom>
size_t WriteText(const std::basic_string<Character>& text, Character (&out)[kRoom]) {
  return WriteText(text, out, kRoom);
}

}  // namespace windows
