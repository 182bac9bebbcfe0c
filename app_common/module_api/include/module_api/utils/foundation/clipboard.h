#pragma once

#include <string>

namespace velmo_common::utils::system {

std::u16string GetTextFromClipBoard();  // empty when there is none, or while another program holds the clipboard

}  // namespace velmo_common::utils::system
