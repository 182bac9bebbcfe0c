#include "utils/account/account_page.h"

#include "module_api/utils/foundation/log.h"
#include "module_api/utils/web/url_parameters.h"
#include "module_api/utils/web/web_urls.h"
#include "util/stringhelp.h"
#include "util/url.h"
#include "utils/web/main_host.h"

namespace velmo_common::utils::account {

std::string MakeAccountPageUrl(const std::string& path,
                               const std::vector<std::pair<const char*, std::string>>& parameters) {
  if (!util::stringhelp::StartsWith(path, "/")) {
    VELMO_LOG(Warning) << "[login-module] not a page of the service: " << web::WithoutQuery(path);
    return "";
  }
  std::string url = web::ReviseWebUrl(web::OnMainHost(path));
  for (const auto& [key, value] : parameters) {
    if (!value.empty()) url += util::url::AppendQueryParams(url, key, value);
  }
  return url;
}

}  // namespace velmo_common::utils::account
