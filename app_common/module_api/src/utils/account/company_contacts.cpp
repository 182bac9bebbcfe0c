#include "module_api/utils/account/company_contacts.h"

#include <utility>

#include "module_api/utils/account/account.h"
#include "module_api/utils/foundation/edition.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/identity/local_account.h"
#include "module_api/utils/web/open_web_page.h"
#include "module_api/utils/web/url_parameters.h"
#include "util/url.h"
#include "utils/account/web_window.h"
#include "utils/web/web_url_store.h"

namespace velmo_common::utils::company_contacts {
namespace {

using account::WindowSize;
using velmo::NavigateParams;
using web::WebUrl;

constexpr WindowSize kCorpInviteWindow{420, 448};
constexpr WindowSize kPersonalInviteWindow{316, 390};
constexpr WindowSize kApplyAccountWindow{420, 259};

// The frame of the recording's share window, which the invitation window has to match.
constexpr int kShareWindowRadius = 2;
constexpr int kShareWindowShadow = 12;

bool GetSwitch(const std::string& id, bool def) { return GetUIControlConfigBool("company_contacts", id, def); }

Variant MakePageParameters(const std::string& url, WindowSize size) {
  Variant parameters = account::MakeWindowParameters(size);
  parameters.Set("url", url);
  parameters.Set("hide_nav_refresh", true);
  return parameters;
}

}  // namespace

bool IsContactsTabVisible(const std::string& tab_switch) {
  const bool on = GetSwitch(tab_switch, account::IsContactsDefaultEnable());
  if (IsCorpUser()) {
    VELMO_LOG(Trace) << "[cc] contacts visible, " << tab_switch << "=" << on;
    return on;
  }
  const bool personal = IsPersonalContactsEnable();
  VELMO_LOG(Trace) << "[cc] contacts visible, " << tab_switch << "=" << on << ", enable_personal_contacts=" << personal;
  return on && personal;
}

bool IsPersonalContactsEnable() {
  const bool is_home_page_4 = IsHomePageUIVersion4();
  const bool on = GetSwitch("enable_personal_contacts", false);
  VELMO_LOG(Trace) << "[cc] enable_personal_contacts=" << on << ", is_home_page_4=" << is_home_page_4;
  return on && is_home_page_4;
}

bool IsPersonalContactsInviteLimit() { return GetSwitch("personal_contacts_invite_limit", false); }
bool IsPersonalShowInviteFrame() { return IsPersonalContactsEnable() && GetSwitch("personal_show_invite_frame", true); }
bool EnableManagerCorpUserInside() { return GetSwitch("enable_manager_corp_user_inside", true); }
bool ShowContactsNotificationGuide() { return GetSwitch("contact_notifycation_guide", true); }

void CompanyContactInviteMember(std::shared_ptr<const framework::Context> context, std::string parent_page) {
  const bool is_corp_user = IsCorpUser();
  std::string url = is_corp_user ? GetCorpInviteUrl() : GetPersonalInviteUrl();
  url += util::url::AppendQueryParams(url, "wv_ui_style", "0");
  VELMO_LOG(Trace) << "[cc], invite_url: " << web::WithoutQuery(url);

  Variant parameters = MakePageParameters(url, is_corp_user ? kCorpInviteWindow : kPersonalInviteWindow);
  if (parent_page == pages::kRecordShare) {
    VELMO_LOG(Trace) << "set record_share window's shadow size and radius";
    parameters.Set("parent_window_radius", kShareWindowRadius);
    parameters.Set("parent_window_shadow_width", kShareWindowShadow);
    parameters.Set("parent_window_shadow_height", kShareWindowShadow);
  }
  velmo::OpenWebPage(url, std::move(context), /*inside=*/true, &parameters,
                     account::MakeNavigation(NavigateParams::kPushOver, pages::kCompanyContactInvite, parent_page));
}

void CompanyContactOrgApplyAccount(std::shared_ptr<const framework::Context> context, const std::string& url) {
  Variant parameters = MakePageParameters(url, kApplyAccountWindow);
  parameters.Set("window_full_screen", true);
  parameters.Set("log_event", "e#assignPermissions_pop#close#click");
  velmo::OpenWebPage("", std::move(context), /*inside=*/true, &parameters,
                     account::MakeNavigation(NavigateParams::kPushOver, pages::kHomeMaskWebView, pages::kHome));
}

// ---- URLs ----

std::string GetCorpManageUrl() { return web::GetUrl(WebUrl::kCorpManage); }
void SetCorpManageUrl(const std::string& url) { web::SetUrl(WebUrl::kCorpManage, url); }

std::string GetCorpManageInsideUrl() { return web::GetUrl(WebUrl::kCorpManageInside); }
void SetCorpManageInsideUrl(const std::string& url) { web::SetUrl(WebUrl::kCorpManageInside, url); }

std::string GetCorpInviteUrl() { return web::GetUrl(WebUrl::kCorpInvite); }
void SetCorpInviteUrl(const std::string& url) { web::SetUrl(WebUrl::kCorpInvite, url); }

std::string GetPersonalInviteUrl() { return web::GetUrl(WebUrl::kPersonalInvite); }
void SetPersonalInviteUrl(const std::string& url) { web::SetUrl(WebUrl::kPersonalInvite, url); }

void SetWebUrls(const base::json::JsonValue& configuration) {
  web::SetConfiguredUrls(web::UrlArea::kContacts, configuration);
}

}  // namespace velmo_common::utils::company_contacts
