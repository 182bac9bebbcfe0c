#include "utils/chat/link_search.h"

#include <algorithm>
#include <optional>
#include <string_view>

#include "module_api/utils/foundation/log.h"
#include "utils/text/ascii.h"

namespace velmo::chat {
namespace {

namespace flags = std::regex_constants;

constexpr size_t kWindowSize = 2000;

// The windows overlap, because a link only matches once its scheme and host are visible. With the built-in pattern,
// these take at most 275 bytes.
constexpr size_t kOverlap = 300;

bool IsWordCharacter(char c) { return velmo_common::utils::IsAsciiLetterOrDigit(c) || c == '_'; }

bool IsUrlPunctuation(char c) { return std::string_view("-@:%+.~#?&/=").find(c) != std::string_view::npos; }

std::optional<TextRange> Search(const std::string& text, TextRange window, const std::regex& pattern) {
  auto options = flags::match_not_null;
  if (window.begin > 0) options |= flags::match_prev_avail;
  if (window.end < text.size()) options |= flags::match_not_eol;
  std::smatch match;
  if (!std::regex_search(text.begin() + window.begin, text.begin() + window.end, match, pattern, options))
    return std::nullopt;
  const size_t begin = window.begin + match.position();
  return TextRange{begin, begin + match.length()};
}

// Returns the end of the URL characters that start at `position`, without trailing punctuation. Stops early once
// that end is beyond `limit`.
size_t SkipUrlCharacters(const std::string& text, size_t position, size_t limit) {
  size_t end = position;
  for (; position < text.size() && end <= limit; ++position) {
    if (IsWordCharacter(text[position])) {
      end = position + 1;
    } else if (!IsUrlPunctuation(text[position])) {
      break;
    }
  }
  return end;
}

// Returns where a link really ends, given a match that the end of its window may have cut short. If the link
// ends beyond `limit`, returns some position beyond `limit`.
//
// A client's pattern may accept more than the usual URL characters. To find out, the start of the link is joined with
// the text that follows and matched again, until the link stops growing.
size_t FindLinkEnd(const std::string& text, TextRange match, size_t limit, const std::regex& pattern) {
  const std::string start = text.substr(match.begin, std::min(match.end - match.begin, kWindowSize / 2));
  for (size_t end = match.end;;) {
    end = SkipUrlCharacters(text, end, limit);
    if (end > limit) return end;
    const std::string joined = start + text.substr(end, kWindowSize - start.size());
    std::smatch longer;
    if (!std::regex_search(joined, longer, pattern, flags::match_continuous)) return end;
    const size_t length = longer.length();
    if (length <= start.size()) return end;
    end += length - start.size();
  }
}

// Returns whether `pattern` accepts a link of more than 2,000 bytes, judging by its start and end.
bool AcceptsLongLink(const std::string& text, TextRange link, const std::regex& pattern) {
  constexpr size_t kPartSize = kWindowSize / 2;
  return std::regex_match(text.substr(link.begin, kPartSize) + text.substr(link.end - kPartSize, kPartSize), pattern);
}

void CollectLinks(const std::string& text, const std::regex& pattern, std::vector<TextRange>& links) {
  for (size_t position = 0; position < text.size();) {
    const TextRange window{position, std::min(position + kWindowSize, text.size())};
    const bool is_last = window.end == text.size();
    const std::optional<TextRange> match = Search(text, window, pattern);
    if (!match) {
      position = is_last ? window.end : window.end - kOverlap;
      continue;
    }
    // A match that will be tried again in a later window is not followed to its end. It may turn out not to be a link,
    // and reading the rest of the text for each such match would take quadratic time.
    const bool can_retry = match->begin > window.begin;
    const size_t end = is_last ? match->end : FindLinkEnd(text, *match, can_retry ? window.end : text.size(), pattern);
    if (end <= window.end) {
      links.push_back(*match);
      position = match->end;
    } else if (can_retry) {
      position = std::min(match->begin, window.end - kOverlap);  // The link may fit into a later window.
    } else {
      links.push_back({match->begin, AcceptsLongLink(text, {match->begin, end}, pattern) ? end : match->end});
      position = end;
    }
  }
}

}  // namespace

std::vector<TextRange> FindLinks(const std::string& text, const std::regex& pattern) {
  std::vector<TextRange> links;
  try {
    CollectLinks(text, pattern, links);
  } catch (const std::regex_error& error) {
    VELMO_LOG(Warning) << "<IM> link search failed: " << error.what() << ", length=" << text.size();
  }
  return links;
}

}  // namespace velmo::chat
