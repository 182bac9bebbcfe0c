#pragma once

#include <cstdint>
#include <string>

#include "module_api/export.h"

// Formats a meeting's code, URL and subject for display. `mask_word` is the meeting item's
// "bit_mask_meeting_info_mask_flag". Main thread only.
namespace velmo_common::utils {

// These split a code into groups: "123456789" becomes "123 456 789", or "12* *** *89" if it is masked. An invalid code,
// or one with dashes, is returned unchanged and unmasked.
VELMO_EXPORT std::string FormatMeetingCode(const std::string& code, const unsigned int& mask_word);
VELMO_EXPORT std::string FormatMeetingCodeByMask(const std::string& code, const bool& mask);

// Removes everything except digits and '*' from `text`, and then splits the code into groups without masking it.
VELMO_EXPORT std::string ExtractMeetingCodeDigits(const std::string& text);

// Returns `url`, or an empty string if the meeting hides it.
VELMO_EXPORT std::string FormatMeetingUrl(const std::string& url, const unsigned int& mask_word);

// Returns `first` followed by `second` if the meeting uses the default subject, and otherwise `subject`.
VELMO_EXPORT std::string FormatMeetingSubject(const std::string& subject, const std::string& first,
                                              const std::string& second, const uint64_t& type_flags);

// ---- Sharing in messaging apps, such as Parlo ----

// Returns the text that shares `code` in Parlo: an invitation if the messaging apps recognize meeting codes, and
// otherwise only the code, as "123 456 789".
VELMO_EXPORT std::string FormatMeetingCodeForParlo(const std::string& code);

// Like FormatMeetingCodeForParlo(), but always returns an invitation, which is not always in Chinese.
VELMO_EXPORT std::string FormatMeetingCodeForParloSimplifiedChinese(const std::string& code);

// Returns the invitation text for `code`, which must already be split into groups. If the messaging apps recognize
// meeting codes, also replaces the spaces in `code` itself with "-".
VELMO_EXPORT std::string FormatShareMeetingCode(std::string& code, const std::string& app_name);

// ---- Helpers ----

// Returns a regular expression that matches a code of `length` characters, with one capture for each displayed group.
VELMO_EXPORT std::string SelectMeetingCodePattern(uint64_t length);

// Returns whether `c` is a digit or the masking character '*'.
VELMO_EXPORT bool IsMeetingCodeChar(const char& c);

}  // namespace velmo_common::utils
