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
// The pattern therefore sees at most 2,000 bytes at a time. Of a longer run of URL characters, it sees the first and
// last 1,000 bytes joined together, so links in between are not found. If std::regex reports an error, returns only the
// links before that point.
std::vector<TextRange> FindLinks(const std::string& text, const std::regex& pattern);

}  // namespace velmo::chat
