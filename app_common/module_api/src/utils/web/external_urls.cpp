#include "utils/web/external_urls.h"

#include <algorithm>

#include "module_api/utils/web/domains.h"
#include "util/convert.h"
#include "util/stringhelp.h"

namespace velmo_common::utils::web {

bool MayOpenExternally(const std::string& url) {
  using util::stringhelp::StartsWith;
  const std::string lower = util::convert::ToLower(url);
  const auto& schemes = GetDefaultThirdAppUrlSchemeList();
  return StartsWith(lower, "http://") || StartsWith(lower, "https://") ||
         std::any_of(schemes.begin(), schemes.end(), [&](const auto& scheme) { return StartsWith(lower, scheme); });
}

}  // namespace velmo_common::utils::web
