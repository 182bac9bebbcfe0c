// Opens the page behind the purchase button of the Teamly join-limit alert.
#include <utility>

#include "base/net.h"
#include "module_api/utils/alerts/teamly_join_limit_manager.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/identity/local_account.h"
#include "module_api/utils/web/open_web_page.h"
#include "module_api/utils/web/web_urls.h"
#include "utils/web/login_redirect.h"
#include "utils/web/main_host.h"
#include "utils/web/pay_window.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;
using base::net::URL;

constexpr char kPayPagePath[] = "/v2/buy/vip";

// Returns the URL of the pay page, with the query of `url`.
std::string BuildPayWebUrl(const std::string& url) {
  const std::string built_in = web::OnMainHost(kPayPagePath);
  const std::string page =
      web::ReviseWebUrl(web::GetUIControlConfigString("pay_relation", "pay_purchase_window", built_in));
  const auto parsed = URL::From(url);
  const std::string query = parsed ? parsed->GetQuery() : "";
  if (query.empty()) return page;
  return page + (page.find('?') == std::string::npos ? "?" : "&") + query;
}

}  // namespace

// A free personal account pays inside the client. Any other account is sent to the browser.
void ShowTeamlyMeetingJoinLimitAlertManager::Purchase(const std::string& purchase_url) {
  const auto context = ViewModelContext();
  if (IsPersonalFreeNeedPay()) {
    NavigatorPayWeb(context, purchase_url);
  } else {
    OpenWebPage(web::WithLogin(purchase_url), context, /*inside=*/false);
  }
}

void ShowTeamlyMeetingJoinLimitAlertManager::NavigatorPayWeb(std::shared_ptr<const framework::Context> context,
                                                             const std::string& url) {
  const std::string pay_url = BuildPayWebUrl(url);
  Variant params = VariantMap{{"url", pay_url}, {"top_most", true}};
  web::AddPayWindowParams(params);
  NavigateParams options;
  options.instance_id = web::kPayInstanceId;
  OpenWebPage(pay_url, std::move(context), /*inside=*/true, &params, std::move(options));
}

}  // namespace velmo
