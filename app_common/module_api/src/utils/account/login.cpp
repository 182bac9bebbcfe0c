#include "module_api/utils/account/login.h"

#include <utility>

#include "framework/models/login.h"
#include "framework/navigator.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/foundation/setting_item.h"
#include "utils/web/web_url_store.h"
#include "velmosdk/cgi.h"

namespace velmo_common::utils::login {
namespace {

using web::WebUrl;

constexpr SettingItem<bool> kEmailPasswordEnabled{"login.email_password.enable", true};

bool IsCurrentSender(models::login::Call function, uint64_t sender) {
  const auto current = AskModel<Variant>(function, {}, VariantMap{{"is_setter", false}});
  return current.IsInteger() && current.AsUint64() == sender;
}

}  // namespace

void ExecuteCommonTask(std::shared_ptr<const framework::Context> context,
                       std::weak_ptr<framework::ViewModel> view_model, const std::string& scheme,
                       const Variant* params) {
  VELMO_LOG(Trace) << "execute common task";
  if (!params || !params->Has("target_scheme") || !params->Has("task")) {
    VELMO_LOG(Error) << "param";
    return;
  }
  if (params->GetString("target_scheme") != pages::kHome) {
    VELMO_LOG(Trace) << "not match target and return";
    return;
  }
  const auto* task = static_cast<const CommonTask*>(params->Get("task").AsPtr());
  if (!task || !*task) {
    VELMO_LOG(Error) << "task is null";
    return;
  }
  VELMO_LOG(Trace) << "do common task: " << task;
  (*task)(std::move(context), std::move(view_model));
}

void PopUtilGuide(std::shared_ptr<const framework::Context> context) {
  framework::module::Navigator::Of(std::move(context), framework::PageStack::kWindow).PopUntil(pages::kGuideDesktop);
}

bool IsEmailPasswordEnabled() { return kEmailPasswordEnabled.Get(); }

bool IsCreateOrganizationsOnLoginEnable() {
  return GetUIControlConfigBool("login", "enable_create_organizations_on_login", false);
}

// ---- Captchas and third-party apps ----

void GetCaptchaParams(const Variant* captcha_result, Variant* login_params) {
  if (!captcha_result || !login_params) return;
  const int64_t ret = captcha_result->GetInteger("ret", -1);
  const std::string app_id = captcha_result->GetString("appid");
  login_params->Set("ret", ret);
  login_params->Set("app_id", app_id);
  login_params->Set("ticket", captcha_result->GetString("ticket"));
  login_params->Set("rand_string", captcha_result->GetString("randstr"));
  VELMO_LOG(Trace) << framework::VariantToString(VariantMap{{"ret", ret}, {"app_id", app_id}});
}

void SetCurrentCaptchaSender(uint64_t sender) {
  CallModel(models::login::kCaptchaSender, VariantMap{{"current_captcha_sender", sender}, {"is_setter", true}});
}

bool IsCurrentCaptchaSender(uint64_t sender) { return IsCurrentSender(models::login::kCaptchaSender, sender); }

void SetCurrentThirdAppAuthorizeSender(uint64_t sender) {
  CallModel(models::login::kThirdAppAuthorizeSender,
            VariantMap{{"current_authorize_sender", sender}, {"is_setter", true}});
}

bool IsCurrentThirdAppAuthorizeSender(uint64_t sender) {
  return IsCurrentSender(models::login::kThirdAppAuthorizeSender, sender);
}

// ---- URLs ----

bool GetAuthQrCodeUrl(std::string& url) {
  url = web::GetUrl(WebUrl::kAuthQrCode);
  return true;
}

bool GetMultiQrCodeUrl(std::string& url) {
  url = web::GetUrl(WebUrl::kMultiQrCode);
  return true;
}

bool GetParloQrUrl(std::string& url) {
  url = velmosdk::utils::cgi::MakeCgiCommonUrlPath("/v2/auth/parlo-login-qr");
  return true;
}

bool GetTeamlyQrUrl(std::string& url) {
  url = velmosdk::utils::cgi::MakeCgiCommonUrlPath("/v2/auth/teamly-out-corp-login-qr");
  return true;
}

std::string GetSmsCodeNotReceiveHelpUrl() { return web::GetUrl(WebUrl::kSmsCodeHelp); }

std::string GetMeetingCorpRegisterCreateSelectUrl() { return web::GetUrl(WebUrl::kCorpRegisterCreateSelect); }

void SetMeetingCorpRegisterCreateSelectUrl(const std::string& url) {
  web::SetUrl(WebUrl::kCorpRegisterCreateSelect, url);
}

void SetWebUrls(const base::json::JsonValue& root) { web::SetConfiguredUrls(web::UrlArea::kLogin, root); }

}  // namespace velmo_common::utils::login
