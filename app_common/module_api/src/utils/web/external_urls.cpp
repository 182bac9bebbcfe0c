/*
 * Lets through to the system only those links whose beginning is on a list of accepted prefixes.
 */
#include "utils/web/external_urls.h"

#include <algorithm>

#include "module_api/utils/web/domains.h"
#include "util/convert.h"
#include "util/stringhelp.h"

namespace velmo_common::utils::web {

std::string ToExternalUrl(const std::string& url) {
  const std::string lower = util::convert::ToLower(url);
  const auto is_prefix = [&lower](const std::string& prefix) { return util::stringhelp::StartsWith(lower, prefix); };
  if (is_prefix("www.")) return "http://" + url;
  const auto& schemes = GetDefaultThirdAppUrlSchemeList();
  const bool is_safe = is_prefix("http://") || is_prefix("https://") || is_prefix("ms-settings:privacy-") ||
                       std::any_of(schemes.begin(), schemes.end(), is_prefix);
  return is_safe ? url : "";
}

}  // namespace velmo_common::utils::web
