#include "module_api/utils/account/organization.h"

#include <utility>

#include "framework/dispatcher.h"
#include "framework/models/account.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/web/open_web_page.h"
#include "util/url.h"
#include "utils/account/web_window.h"
#include "utils/web/opens_in_browser.h"
#include "utils/web/web_url_store.h"

namespace velmo_common::utils::account {
namespace {

using framework::module::Dispatcher;
using velmo::NavigateParams;
using web::WebUrl;

constexpr unsigned int kDispatcherPriority = 75006;

constexpr WindowSize kBindPhoneWindow{420, 350};
constexpr WindowSize kCreateAccountWindow{420, 324};
constexpr WindowSize kCreateOrganizationWindow{400, 384};

bool IsPhoneBound() {
  const bool bound = !ReadModelMap(models::account::kGetProfile).GetString("phone").empty();
  VELMO_LOG(Trace) << "[login-module] is_phone_bound = " << bound;
  return bound;
}

Variant MakePageParameters(WindowSize size) {
  Variant parameters = MakeWindowParameters(size);
  parameters.Set("block_auto_pop_on_unauthorized", true);
  parameters.Set("dispatcher_priority", kDispatcherPriority);
  return parameters;
}

void EnqueueCreateOrganizationWebPage(std::weak_ptr<const framework::Context> weak_context, const std::string& url,
                                      const Variant& parameters, NavigateParams::OpenMethod method) {
  framework::module::Event event;
  event.name = pages::kCreateOrganization;
  event.task = [weak_context, url, parameters, method] {
    const auto context = weak_context.lock();
    if (context) {
      velmo::OpenWebPage(url, context, /*inside=*/true, &parameters,
                         MakeNavigation(method, pages::kCreateOrganization, pages::kHome));
    } else {
      VELMO_LOG(Trace) << "[login-module] context is null";
    }
    // The page finishes the event. If it doesn't open in the client, other pop-ups would wait forever.
    if (!context || velmo::OpensInBrowser(url)) Dispatcher::GetInstance()->Finish(pages::kCreateOrganization);
  };
  Dispatcher::GetInstance()->Enqueue(std::move(event));
}

}  // namespace

void CreateAccount(std::shared_ptr<const framework::Context> context) {
  const bool has_phone = IsPhoneBound();
  std::string url = has_phone ? GetMeetingCorpCreateWithSelectUrl() : GetMeetingCorpCreateWithBindPhoneUrl();
  if (!has_phone) url += util::url::AppendQueryParams(url, "select", "1");
  Variant parameters = MakePageParameters(has_phone ? kCreateAccountWindow : kBindPhoneWindow);
  parameters.Set("window_translucent", false);
  EnqueueCreateOrganizationWebPage(context, url, parameters, NavigateParams::kPush);
}

void CreateOrganization(std::shared_ptr<const framework::Context> context) {
  const bool has_phone = IsPhoneBound();
  const std::string url = has_phone ? GetMeetingCorpCreateUrl() : GetMeetingCorpCreateWithBindPhoneUrl();
  const Variant parameters = MakePageParameters(has_phone ? kCreateOrganizationWindow : kBindPhoneWindow);
  CallModel(models::account::kCreateOrganizationOpened);
  EnqueueCreateOrganizationWebPage(context, url, parameters, NavigateParams::kPushOver);
}

bool IsCreateOrganizationsEnable() { return GetUIControlConfigInt("profile", "enable_create_organizations", 0) == 1; }

bool IsCreateOrganizationsGuideTipEnableShow() {
  return GetUIControlConfigInt("profile", "create_organizations_guide_tip_switch", 0) == 1;
}

// ---- URLs ----

std::string GetCorpActiveUrl() { return web::GetUrl(WebUrl::kCorpActive); }
std::string GetDissolveOrganizationWebUrl() { return web::GetUrl(WebUrl::kDissolveOrganization); }

std::string GetMeetingCorpCreateUrl() { return web::GetUrl(WebUrl::kCorpCreate); }
void SetMeetingCorpCreateUrl(const std::string& url) { web::SetUrl(WebUrl::kCorpCreate, url); }

std::string GetMeetingCorpCreateWithBindPhoneUrl() { return web::GetUrl(WebUrl::kCorpCreateWithBindPhone); }
void SetMeetingCorpCreateWithBindPhoneUrl(const std::string& url) {
  web::SetUrl(WebUrl::kCorpCreateWithBindPhone, url);
}

std::string GetMeetingCorpCreateWithSelectUrl() { return web::GetUrl(WebUrl::kCorpCreateWithSelect); }
void SetMeetingCorpCreateWithSelectUrl(const std::string& url) { web::SetUrl(WebUrl::kCorpCreateWithSelect, url); }

std::string GetMeetingCorpCertifyUrl() { return web::GetUrl(WebUrl::kCorpCertify); }
void SetMeetingCorpCertifyUrl(const std::string& url) { web::SetUrl(WebUrl::kCorpCertify, url); }

std::string GetMeetingCorpSupplementInfoUrl() { return web::GetUrl(WebUrl::kCorpSupplementInfo); }
void SetMeetingCorpSupplementInfoUrl(const std::string& url) { web::SetUrl(WebUrl::kCorpSupplementInfo, url); }

void SetWebUrls(const base::json::JsonValue& configuration) {
  web::SetConfiguredUrls(web::UrlArea::kAccount, configuration);
}

}  // namespace velmo_common::utils::account
