#pragma once

#include <string>

namespace util::url {

// ONLY the text to append: address += AppendQueryParams(address, key, value). It is "?", or "&" when the address has a
// query, then key=value. Encodes nothing. An address with a "#" part must lose it first.
std::string AppendQueryParams(const std::string& address, const std::string& key, const std::string& value);
// The WHOLE new address; the parameter goes before a "#" part. Encodes nothing.
std::string AddQueryParamToUrl(const std::string& address, const std::string& key, const std::string& value);

}  // namespace util::url
