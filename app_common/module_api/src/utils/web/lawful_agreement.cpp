/*
 * Shows legal agreements either on a page inside the client or in the system browser, as the
 * server's configuration says for the agreement's type. LawfulPCNavigate() decides through
 * checkPCIfNeedInnerBrowser(), which also rewrites the URL in the caller's map, logs an event and
 * remembers the type. The configuration is fetched and parsed again for each such decision.
 */
#include "module_api/utils/web/lawful_agreement.h"

#include <utility>

#include "framework/navigator.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/foundation/setting_item.h"
#include "module_api/utils/web/open_web_page.h"
#include "util/url.h"
#include "velmosdk/services.h"

namespace velmo_common::utils::overseas {
namespace {

using base::json::JsonValue;
using framework::Context;
using framework::PageStack;
using framework::module::Navigator;

constexpr int kInRegistrationPage = 1;
constexpr SettingItem<const char*> kLastLawfulType{"account.lawful.type", ""};

}  // namespace

void LawfulPCNavigate(std::shared_ptr<const Context> context, PageStack stack, const std::string& type,
                      Variant* parameters) {
  // Must run before the URL is read, because it may add a parameter to the "url" entry that is
  // then opened.
  const bool in_registration_page = checkPCIfNeedInnerBrowser(type, parameters);
  const std::string url = parameters ? parameters->GetString("url") : "";
  if (in_registration_page) {
    Navigator::Of(std::move(context), stack).Push(pages::kRegistrationCompliance, VariantMap{{"url", url}});
  } else {
    velmo::OpenWebPage(url, std::move(context), /*inside=*/false);
  }
}

void CloseLawfulPCNavigate(std::shared_ptr<const Context> context, PageStack stack, const std::string&,
                           const Variant*) {
  Navigator::Of(std::move(context), stack).PopOther(pages::kRegistrationCompliance);
}

bool checkPCIfNeedInnerBrowser(const std::string& type, Variant* parameters) {
  const std::string url = parameters ? parameters->GetString("url") : "";
  // A non-empty `url` also proves that `parameters` is not null, which the Set() below relies on.
  if (type.empty() || url.empty()) return false;
  // With {"privacy": 1}, the type "privacy" opens inside; a type that is absent, not an integer or
  // has another number goes to the browser.
  const JsonValue place = GetPCInnerBrowserConfig()[type];
  if (!place.IsInteger() || place.AsInteger() != kInRegistrationPage) return false;

  parameters->Set("url", url + util::url::AppendQueryParams(url, "browser_type", "1"));
  analytics::LogEventWithProperty("pilora_inner_browser_start", "lawful_type", type);
  kLastLawfulType.Set(type);
  return true;
}

JsonValue GetPCInnerBrowserConfig() {
  std::string text;
  auto* service = velmosdk::utils::service::GetConfigureService();
  // A failure is only logged, and the parse below still runs.
  if (!service || service->GetValue("pc_inner_browser", text) != 0) {
    VELMO_LOG(Trace) << "no pc_inner_browser config";
  }
  JsonValue config;
  if (config.ParseFromJson(text.data(), text.size()) != 0) VELMO_LOG(Trace) << "invalid config: " << text;
  return config;
}

}  // namespace velmo_common::utils::overseas
