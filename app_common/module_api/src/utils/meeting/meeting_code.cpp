#include "module_api/utils/meeting/meeting_code.h"

#include <algorithm>
#include <array>
#include <iterator>
#include <vector>

#include "module_api/utils/foundation/branding.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/foundation/setting_item.h"
#include "module_api/utils/meeting/meeting_type.h"
#include "util/stringhelp.h"
#include "velmosdk/environment.h"

namespace velmo_common::utils {
namespace {

using util::stringhelp::ReplaceAll;

// Returns the sizes of the groups in which a code is displayed. Digits beyond the twelfth form a fourth group.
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

// Masks the last digit of the first group, the first digit of the last group, and everything between them.
void Mask(std::vector<std::string>& groups) {
  groups.front().back() = '*';
  groups.back().front() = '*';
  for (size_t i = 1; i + 1 < groups.size(); ++i) groups[i].assign(groups[i].size(), '*');
}

// If set, the messaging apps detect a code with dashes in a message and offer to join the meeting.
constexpr SettingItem<bool> kAppsRecogniseCodes{"parlo_im_identify_meeting.switch", false};

constexpr int kJoinInApp = 0x298E5EEA_id;
constexpr int kJoin = 0x5FB7737B_id;
constexpr int kParloAppName = 0x9A5774FC_id;

// The Chinese prefix for a code shared in the enterprise messaging app: the app's name followed by "meeting".
constexpr char kChinesePrefix[] = "#团队通讯会议：";

std::string WithDashes(const std::string& grouped) { return ReplaceAll(grouped, " ", "-"); }

std::string MakeJoinText(const std::string& app_name, const std::string& code) {
  return FormatString(kJoinInApp).Arg("app_name", app_name).Arg("meeting_code", code).Str();
}

}  // namespace

bool IsMeetingCodeChar(const char& c) { return (c >= '0' && c <= '9') || c == '*'; }

std::string SelectMeetingCodePattern(uint64_t length) {
  std::string pattern;
  for (size_t size : GroupSizes(length)) pattern += "([0-9*]{" + std::to_string(size) + "})";
  return HasRest(length) ? pattern + "([0-9*]*)" : pattern;
}

std::string FormatMeetingCodeByMask(const std::string& code, const bool& mask) {
  const std::string compact = ReplaceAll(code, " ", "");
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

std::string ExtractMeetingCodeDigits(const std::string& text) {
  std::string code;
  std::copy_if(text.begin(), text.end(), std::back_inserter(code), IsMeetingCodeChar);
  return FormatMeetingCodeByMask(code, false);
}

std::string FormatMeetingUrl(const std::string& url, const unsigned int& mask_word) {
  return IsMeetingUrlMask(mask_word) ? std::string() : url;
}

std::string FormatMeetingSubject(const std::string& subject, const std::string& first, const std::string& second,
                                 const uint64_t& type_flags) {
  return IsMeetingSubjectUseDefault(type_flags) ? first + second : subject;
}

std::string FormatMeetingCodeForParlo(const std::string& code) {
  const std::string grouped = ExtractMeetingCodeDigits(code);
  if (!kAppsRecogniseCodes.GetThroughIntRead()) return grouped;
  return MakeJoinText(GetLocalizedString(kParloAppName), WithDashes(grouped));
}

std::string FormatMeetingCodeForParloSimplifiedChinese(const std::string& code) {
  const Variant config =
      Variant::FromJsonStr(web::GetUIControlConfigString("meeting-ability", "parlo_format_meeting_code", ""));
  const bool is_localized = config.GetBoolean("support_multi_language");
  const std::string prefix = config.GetString("app_name");
  const std::string dashed = WithDashes(ExtractMeetingCodeDigits(code));
  if (!is_localized && !prefix.empty()) return prefix + dashed;
  if (!is_localized && !velmosdk::utils::version_util::IsSaasSdk()) return kChinesePrefix + dashed;
  return MakeJoinText(ReplaceAll(context::GetAppName(), " ", ""), dashed);
}

std::string FormatShareMeetingCode(std::string& code, const std::string& app_name) {
  if (!kAppsRecogniseCodes.GetThroughIntRead()) return FormatString(kJoin).Arg("meeting_code", code).Str();
  code = WithDashes(code);
  return MakeJoinText(app_name, code);
}

}  // namespace velmo_common::utils
