#pragma once

#include <string>

// Links to documents of the enterprise messaging app. Main looper.
namespace velmo_common::utils {

bool IsTeamdeskDocUrl(const std::string& url);
// Has the document module open such a link. False, and nothing happens, for any other address.
bool HandleOpenTeamdeskDocUrl(const std::string& url);

}  // namespace velmo_common::utils
