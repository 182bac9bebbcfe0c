#pragma once

// What kind of meeting it is, and which of its data are hidden.
namespace velmo_common::utils {

// `mask` is the meeting item's "bit_mask_meeting_info_mask_flag".
bool IsMeetingCodeMask(const unsigned int& mask);  // the code is shown masked
bool IsMeetingUrlMask(const unsigned int& mask);   // the address isn't shown

}  // namespace velmo_common::utils
