#pragma once

#include <cstdint>
#include <string>

// How a meeting's code and address are shown. `mask_word` is the meeting item's "bit_mask_meeting_info_mask_flag".
namespace velmo_common::utils {

// "123456789" gives "123 456 789". Where the meeting hides its code, "12* *** *89". A text that is no meeting code
// comes back as it is.
std::string FormatMeetingCode(const std::string& code, const unsigned int& mask_word);
std::string FormatMeetingCodeByMask(const std::string& code, const bool& mask);

std::string FormatMeetingUrl(const std::string& url, const unsigned int& mask_word);  // empty when it is hidden

// A regular expression for codes of this length, with a group for each group that is shown.
std::string SelectMeetingCodePattern(uint64_t length);
bool IsMeetingCodeChar(const char& c);  // a digit, or the '*' of a hidden one

}  // namespace velmo_common::utils
