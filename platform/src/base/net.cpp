#include "base/net.h"

#include <curl/curl.h>

#include <algorithm>

#include "util/convert.h"
#include "util/stringhelp.h"

namespace base::net {
namespace {

constexpr std::string_view kSchemeEnd = "://";

// The characters allowed in the scheme, host and port. Browsers drop or decode other characters, and could then reach a
// different host from the one that we report.
constexpr std::string_view kAllowedCharacters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789-._:";

using Parser = std::unique_ptr<CURLU, decltype(&curl_url_cleanup)>;

// Returns one part of the parsed URL in lower case, or an empty string if the part is missing.
std::string GetPart(const Parser& parser, CURLUPart part) {
  char* text = nullptr;
  if (curl_url_get(parser.get(), part, &text, 0) != CURLUE_OK) return "";
  std::unique_ptr<char, decltype(&curl_free)> owner(text, curl_free);
  return util::convert::ToLower(text);
}

}  // namespace

std::unique_ptr<URL> URL::From(const std::string& address) {
  size_t scheme_end = address.find(kSchemeEnd);
  if (scheme_end == std::string::npos) return nullptr;
  size_t host = scheme_end + kSchemeEnd.size();
  size_t path = std::min(address.find_first_of("/\\?#", host), address.size());
  if ((address.substr(0, scheme_end) + address.substr(host, path - host)).find_first_not_of(kAllowedCharacters) !=
      std::string::npos) {
    return nullptr;
  }

  // Pass only the scheme, host and port to curl, because it rejects many paths and queries that we must accept.
  Parser parser(curl_url(), curl_url_cleanup);
  std::unique_ptr<URL> url(new URL);
  curl_url_set(parser.get(), CURLUPART_URL, address.substr(0, path).c_str(), CURLU_NON_SUPPORT_SCHEME);
  url->scheme_ = GetPart(parser, CURLUPART_SCHEME);
  url->host_ = GetPart(parser, CURLUPART_HOST);
  if (url->host_.empty()) return nullptr;

  size_t fragment = std::min(address.find('#', path), address.size());
  size_t query = std::min(address.find('?', path), fragment);
  url->path_ = address.substr(path, query - path);
  if (query < fragment) url->query_ = address.substr(query + 1, fragment - query - 1);
  return url;
}

bool URL::IsWebAddress() const { return scheme_ == "http" || scheme_ == "https"; }

std::string URL::GetScheme() const { return scheme_; }

std::string URL::GetHost() const { return host_; }

std::string URL::GetPath() const { return path_; }

std::string URL::GetQuery() const { return query_; }

std::string URL::GetQueryParam(const std::string& name) const {
  auto params = GetQueryParams();
  auto param = params.find(name);
  return param == params.end() ? "" : param->second;
}

std::map<std::string, std::string> URL::GetQueryParams() const {
  std::map<std::string, std::string> params;
  for (const std::string& param : util::stringhelp::Split(query_, "&")) {
    size_t name_end = std::min(param.find('='), param.size());
    if (!param.empty()) params.emplace(param.substr(0, name_end), param.substr(std::min(name_end + 1, param.size())));
  }
  return params;
}

}  // namespace base::net
