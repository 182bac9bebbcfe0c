#pragma once

#include <cstddef>
#include <string>

namespace windows {

// Writes as much of the text as fits and a closing NUL; nothing without any room. Answers the length written.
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
