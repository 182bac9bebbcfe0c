#include "utils/chat/link_search.h"

#include <algorithm>
#include <string_view>

#include "module_api/utils/foundation/log.h"
#include "utils/text/ascii.h"

namespace velmo::chat {
namespace {

constexpr size_t kMaxSearched = 2000;
constexpr size_t kHalf = kMaxSearched / 2;

bool IsLinkCharacter(char c) {
  return velmo_common::utils::IsAsciiLetterOrDigit(c) || std::string_view("-@:%_+.~#?&/=").find(c) != std::string::npos;
}

// Returns the end of the piece that starts at `begin`. A piece ends after a character that can't be part of a link. It
// therefore holds only whole links, and the pattern can see which character follows each of them. Only an unbroken run
// of link characters is longer than kMaxSearched.
size_t FindPieceEnd(const std::string& text, size_t begin) {
  if (text.size() - begin <= kMaxSearched) return text.size();
  size_t end = begin + kMaxSearched;
  while (end > begin && IsLinkCharacter(text[end - 1])) --end;
  if (end > begin) return end;
  end = std::find_if_not(text.begin() + begin + kMaxSearched, text.end(), IsLinkCharacter) - text.begin();
  return std::min(end + 1, text.size());
}

// Appends the links of a piece. Returns where to continue the search.
size_t SearchPiece(const std::string& text, TextRange piece, const std::regex& pattern, std::vector<TextRange>& links) {
  const size_t size = piece.end - piece.begin;
  const size_t omitted = size - std::min(size, kMaxSearched);
  const std::string searched = omitted == 0 ? text.substr(piece.begin, size)
                                            : text.substr(piece.begin, kHalf) + text.substr(piece.end - kHalf, kHalf);
  const auto options = std::regex_constants::match_not_null;
  for (std::sregex_iterator match(searched.begin(), searched.end(), pattern, options), none; match != none; ++match) {
    const size_t begin = match->position(), end = begin + match->length();
    // The omitted text may belong to the host of a link that starts shortly before it. Search again from that link.
    if (omitted > 0 && begin > 0 && begin < kHalf && end > kHalf) return piece.begin + begin;
    links.push_back(
        {piece.begin + begin + (begin < kHalf ? 0 : omitted), piece.begin + end + (end > kHalf ? omitted : 0)});
  }
  return piece.end;
}

}  // namespace

std::vector<TextRange> FindLinks(const std::string& text, const std::regex& pattern) {
  std::vector<TextRange> links;
  try {
    for (size_t position = 0; position < text.size();) {
      const size_t end = FindPieceEnd(text, position);
      while (position < end) position = SearchPiece(text, {position, end}, pattern, links);
    }
  } catch (const std::regex_error& error) {
    VELMO_LOG(Warning) << "<IM> link search failed: " << error.what() << ", length=" << text.size();
  }
  return links;
}

}  // namespace velmo::chat
