#pragma once

#include <string>

namespace util::url {

// Returns only the text to append: "?key=value", or "&key=value" if the URL already contains a "?". Does not encode.
//
//   url += AppendQueryParams(url, key, value);
//
// The parameter goes at the very end, even behind a "#". Pages that route by fragment rely on this, so do not replace a
// call with AddQueryParamToUrl().
std::string AppendQueryParams(const std::string& address, const std::string& key, const std::string& value);

// Returns the whole URL with the parameter added to its query, in front of any "#". Does not encode.
std::string AddQueryParamToUrl(const std::string& address, const std::string& key, const std::string& value);

}  // namespace util::url
