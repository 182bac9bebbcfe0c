#include "module_api/utils/meeting/meeting_code.h"

#include <algorithm>
#include <array>
#include <vector>

#include "module_api/utils/foundation/log.h"
#include "module_api/utils/meeting/meeting_type.h"
#include "util/stringhelp.h"

namespace velmo_common::utils {
namespace {

// The groups in which a code is read out. A code longer than 12 has its rest in a fourth one.
std::array<size_t, 3> GroupSizes(uint64_t length) {
  switch (length) {
    case 9:
      return {3, 3, 3};
    case 10:
      return {3, 3, 4};
    case 11:
      return {3, 4, 4};
    default:
      return {4, 4, 4};
  }
}

constexpr uint64_t kShortestCode = 9, kLongestWithoutRest = 12;

bool HasRest(uint64_t length) { return length < kShortestCode || length > kLongestWithoutRest; }

std::vector<std::string> SplitIntoGroups(const std::string& code) {
  std::vector<std::string> groups;
  size_t start = 0;
  for (size_t size : GroupSizes(code.size())) {
    groups.push_back(code.substr(start, size));
    start += size;
  }
  if (HasRest(code.size())) groups.push_back(code.substr(start));
  return groups;
}

// Only the first two and the last characters but one stay readable.
void Mask(std::vector<std::string>& groups) {
  groups.front().back() = '*';
  groups.back().front() = '*';
  for (size_t i = 1; i + 1 < groups.size(); ++i) groups[i].assign(groups[i].size(), '*');
}

}  // namespace

bool IsMeetingCodeChar(const char& c) { return (c >= '0' && c <= '9') || c == '*'; }

std::string SelectMeetingCodePattern(uint64_t length) {
  std::string pattern;
  for (size_t size : GroupSizes(length)) pattern += "([0-9*]{" + std::to_string(size) + "})";
  return HasRest(length) ? pattern + "([0-9*]*)" : pattern;
}

std::string FormatMeetingCodeByMask(const std::string& code, const bool& mask) {
  const std::string compact = util::stringhelp::ReplaceAll(code, " ", "");
  if (compact.size() < kShortestCode || !std::all_of(compact.begin(), compact.end(), IsMeetingCodeChar)) {
    VELMO_LOG(Error) << "invalid meeting code " << code;
    return code;
  }
  std::vector<std::string> groups = SplitIntoGroups(compact);
  if (mask) Mask(groups);
  return util::stringhelp::Join(groups, " ");
}

std::string FormatMeetingCode(const std::string& code, const unsigned int& mask_word) {
  return FormatMeetingCodeByMask(code, IsMeetingCodeMask(mask_word));
}

std::string FormatMeetingUrl(const std::string& url, const unsigned int& mask_word) {
  return IsMeetingUrlMask(mask_word) ? std::string() : url;
}

}  // namespace velmo_common::utils
