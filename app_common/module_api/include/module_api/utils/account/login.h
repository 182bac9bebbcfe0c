#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "base/json.h"
#include "framework/context.h"
#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Helpers for the login module: deferred tasks, captchas, and the URLs of login pages. Main thread only.
namespace velmo_common::utils::login {

using CommonTask = std::function<void(std::shared_ptr<const framework::Context>, std::weak_ptr<framework::ViewModel>)>;

// Runs a task that was deferred until after the login. `params` is {target_scheme: string, task: pointer to a
// CommonTask}. The task runs synchronously, and only if "target_scheme" is the home page. `scheme` is ignored.
VELMO_EXPORT void ExecuteCommonTask(std::shared_ptr<const framework::Context> context,
                                    std::weak_ptr<framework::ViewModel> view_model, const std::string& scheme,
                                    const Variant* params);

// Closes the pages above the guide page.
VELMO_EXPORT void PopUtilGuide(std::shared_ptr<const framework::Context> context);

VELMO_EXPORT bool IsEmailPasswordEnabled();
VELMO_EXPORT bool IsCreateOrganizationsOnLoginEnable();

// ---- Captchas and third-party apps ----

// Copies the result of the captcha page into the login request, as "ret", "app_id", "ticket" and "rand_string".
VELMO_EXPORT void GetCaptchaParams(const Variant* captcha_result, Variant* login_params);

// A page that starts a captcha or a third-party authorization first sets a `sender` id of its choice. When the result
// arrives, the page checks that id to see whether the result is its own.
VELMO_EXPORT void SetCurrentCaptchaSender(uint64_t sender);
VELMO_EXPORT bool IsCurrentCaptchaSender(uint64_t sender);
VELMO_EXPORT void SetCurrentThirdAppAuthorizeSender(uint64_t sender);
VELMO_EXPORT bool IsCurrentThirdAppAuthorizeSender(uint64_t sender);

// ---- URLs ----

// These write the URL of a login QR code into `url` and always return true. The first two end with "?".
VELMO_EXPORT bool GetAuthQrCodeUrl(std::string& url);
VELMO_EXPORT bool GetMultiQrCodeUrl(std::string& url);
VELMO_EXPORT bool GetParloQrUrl(std::string& url);
VELMO_EXPORT bool GetTeamlyQrUrl(std::string& url);

VELMO_EXPORT std::string GetSmsCodeNotReceiveHelpUrl();

// The page on which a new user creates or selects a corporation. It is empty until set. An invalid URL is ignored.
VELMO_EXPORT std::string GetMeetingCorpRegisterCreateSelectUrl();
VELMO_EXPORT void SetMeetingCorpRegisterCreateSelectUrl(const std::string& url);

// Sets the URL above from the server's "web_url_info" configuration.
VELMO_EXPORT void SetWebUrls(const base::json::JsonValue& root);

}  // namespace velmo_common::utils::login
