#pragma once

#include <string>

namespace velmo_common::utils::system {

// The language that the user chose for the client, such as "zh-cn", which it also is when none was chosen. The
// installer shares it.
std::string GetGloabalizationLanguage();
void SetGloabalizationLanguage(const std::string& language);

}  // namespace velmo_common::utils::system
