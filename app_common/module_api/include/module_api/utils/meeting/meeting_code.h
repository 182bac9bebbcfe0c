#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"

// How a meeting's code, address and subject are shown. `mask_word` is the meeting item's
// "bit_mask_meeting_info_mask_flag". Main looper.
namespace velmo_common::utils {

// "123456789" gives "123 456 789". Where the meeting hides its code, "12* *** *89". A text that is no meeting code
// comes back as it is.
VELMO_EXPORT std::string FormatMeetingCode(const std::string& code, const unsigned int& mask_word);
VELMO_EXPORT std::string FormatMeetingCodeByMask(const std::string& code, const bool& mask);
VELMO_EXPORT std::string ExtractMeetingCodeDigits(
    const std::string& text);  // the same from a text with other separators

VELMO_EXPORT std::string FormatMeetingUrl(const std::string& url,
                                          const unsigned int& mask_word);  // empty when it is hidden
// `first` and `second` together, where the meeting has the default subject.
VELMO_EXPORT std::string FormatMeetingSubject(const std::string& subject, const std::string& first,
                                              const std::string& second, const uint64_t& type_flags);

// ---- For sharing in the messaging apps ----

VELMO_EXPORT std::string FormatMeetingCodeForParlo(const std::string& code);
VELMO_EXPORT std::string FormatMeetingCodeForParloSimplifiedChinese(const std::string& code);
// Takes a code in groups. It gets "-" between them when the apps recognise codes; so does the caller's own text.
VELMO_EXPORT std::string FormatShareMeetingCode(std::string& code, const std::string& app_name);

// ---- Rarer ----

// A regular expression for codes of this length, with a group for each group that is shown.
VELMO_EXPORT std::string SelectMeetingCodePattern(uint64_t length);
VELMO_EXPORT bool IsMeetingCodeChar(const char& c);  // a digit, or the '*' of a hidden one

}  // namespace velmo_common::utils
