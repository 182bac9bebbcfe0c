/*
 * Builds a URL with one more query parameter, placed before any fragment.
 */
#include "util/url.h"

#include <algorithm>

namespace util::url {

std::string AppendQueryParams(const std::string& address, const std::string& key, const std::string& value) {
  const char* separator = address.find('?') == std::string::npos ? "?" : "&";
  return separator + key + "=" + value;
}

std::string AddQueryParamToUrl(const std::string& address, const std::string& key, const std::string& value) {
  // Without a '#', find() gives npos, the largest size_t, so min() picks the full length.
  size_t end = std::min(address.find('#'), address.size());
  std::string front = address.substr(0, end);
  return front + AppendQueryParams(front, key, value) + address.substr(end);
}

}  // namespace util::url
