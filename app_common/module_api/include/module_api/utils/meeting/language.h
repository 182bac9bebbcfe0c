#pragma once

#include <string>

// The language of the client's texts. Main looper.
namespace velmo_common::utils {

std::string GetCurrentLanguage();  // "zh-cn" when the client doesn't tell

}  // namespace velmo_common::utils
