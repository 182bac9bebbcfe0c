#pragma once

#include <cstddef>
#include <regex>
#include <string>
#include <vector>

namespace velmo::chat {

// The bytes [begin, end) of a text.
struct TextRange {
  size_t begin, end;
};

// Returns the matches of `pattern` in `text` from left to right, in linear time and with bounded stack use.
//
// std::regex recurses for each character of a match, so a long link would overflow the 1 MB stack of a Windows thread.
// The pattern therefore sees at most 2,000 bytes at a time. The rest of a longer link consists of all usual URL
// characters that follow, and any others that the pattern accepts. It is left out if the pattern does not match the
// link's first and last 1,000 bytes joined. If std::regex reports an error, only the links before that point are
// returned.
std::vector<TextRange> FindLinks(const std::string& text, const std::regex& pattern);

}  // namespace velmo::chat
