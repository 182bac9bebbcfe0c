/*
 * Builds the dialogs for failed logins and decides where each one leads. The failure dialogs take
 * localized or server text and go through a shared helper, which replaces the open alerts and
 * closes the new one if a login succeeds meanwhile. A press then either opens the guide page or
 * reports the end of the login through OnLoginFinishNotify(). The alert for a prohibited app
 * version is shown directly, without that helper.
 */
#include "framework/models/authorization.h"
#include "module_api/utils/foundation/branding.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/setting_item.h"
#include "module_api/utils/system/package_upgrade.h"
#include "module_api/utils/web/open_web_page.h"
#include "module_api/viewmodel/auth/authorize_view_model.h"
#include "utils/account/make_risky_account_alert.h"
#include "utils/foundation/common_texts.h"
#include "velmosdk/environment.h"
#include "velmosdk/types.h"
#include "viewmodel/auth/login_failure.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;

constexpr int kFailedTitle = 0x8C90C1FD_id;
constexpr int kAppNotAuthorized = 0xBDFB088C_id;
constexpr int kTokenIllegal = 0x02B342DC_id;
constexpr int kTokenExpired = 0x95A71B3C_id;
constexpr int kReasonSeparator = 0xB6D00DC1_id;  // Goes between the title and the server's reason.
constexpr int kVersionTitle = 0x7B485145_id;
constexpr int kVersionContent = 0xEC037F35_id;
constexpr int kUpgrade = 0x8F408693_id;

constexpr int kUpgradeAskedByLogin = 2;

// The server's warning about a risky account, as JSON. Cleared once it has been shown.
constexpr SettingItem<const char*> kRiskyAccountTips{"register.guide.authorize.tips", ""};

}  // namespace

// The old alerts must go before Create() makes the new one, or DisposeAlertAll() would remove that
// too. The builder is used only during this call, so a temporary built in the argument expression
// lives long enough.
void AuthorizeViewModelBase::ShowFailureAlert(framework::UIViewModel::AlertBuilder& alert) {
  view_model_.DisposeAlertAll();
  const auto close_on_login = [this, alert_id = alert.Create()](const Variant* data) {
    if (!data || data->GetInt32("auth_state") != velmosdk::kAuthStateAuthorized) return;
    // alert_id is read before Drop(), because dropping the subscription can destroy this lambda
    // and its captures.
    view_model_.DisposeAlert(alert_id);
    failure_alert_events_.Drop();
  };
  failure_alert_events_.Drop();  // Otherwise, the handler for an earlier alert would stay.
  failure_alert_events_.Subscribe({{models::authorization::kAuthStateChangedForViews, close_on_login}});
  alert.Show();
}

// A stored risk warning takes precedence over the server's message. If it yields no alert, the
// setting stays as it is and an ordinary alert leads to the guide page.
void AuthorizeViewModelBase::ShowDialogForAuthFailedAppAuthFailed(const Variant& auth_result) {
  VELMO_LOG(Warning) << "[login-module] auth as user failed cause get auth token from cgi failed";
  const std::string tips = kRiskyAccountTips.GetThroughIntRead();
  const auto pressed = [this](int button, const std::string& url) {
    // Only the positive button with a URL opens a page, but the login is reported as finished
    // after any press.
    if (button == framework::UIViewModel::kPositive && !url.empty()) {
      OpenWebPage(url, view_model_.context(), /*inside=*/false);
    }
    OnLoginFinishNotify(Variant());
  };
  if (auto alert = account::MakeRiskyAccountAlert(tips.data(), tips.size(), &view_model_, pressed)) {
    ShowFailureAlert(*alert);
    kRiskyAccountTips.Set("");
    return;
  }
  std::string content = auth_result.GetString("server_msg");
  if (content.empty()) content = view_model_.GetLocalizedString(kAppNotAuthorized);
  const AlertTexts texts{view_model_.GetLocalizedString(kFailedTitle), content,
                         view_model_.GetLocalizedString(common_texts::kOk)};
  const auto open_guide = [this](int, const Variant* data) { RouterToGuideView(data, /*need_quick_auth=*/true); };
  ShowFailureAlert(MakeLoginAlert(&view_model_, texts, open_guide).SetModal(false));
}

void AuthorizeViewModelBase::ShowDialogForAuthFailedTokenError() {
  VELMO_LOG(Warning) << "[login-module] auth as user failed cause token expired";
  const auto pressed = [this](int, const Variant* data) {
    // The data is const and may be null, so the flag is set on a copy.
    Variant guide = data ? *data : Variant();
    guide.Set("use_view", false);
    RouterToGuideView(&guide, /*need_quick_auth=*/true);
  };
  const AlertTexts texts{view_model_.GetLocalizedString(kTokenExpired), "",
                         view_model_.GetLocalizedString(common_texts::kOk)};
  ShowFailureAlert(MakeLoginAlert(&view_model_, texts, pressed).SetFrozenMode(false).SetModal(true));
}

// Shows an alert only for kAuthTypeUser; another type leaves just the warning in the log.
void AuthorizeViewModelBase::ShowDialogForAuthFailedTokenParamIllegal(int auth_type) {
  VELMO_LOG(Warning) << "[login-module] auth as user failed cause auth token error";
  if (auth_type != velmosdk::kAuthTypeUser) return;
  const AlertTexts texts{view_model_.GetLocalizedString(kFailedTitle), view_model_.GetLocalizedString(kTokenIllegal),
                         view_model_.GetLocalizedString(common_texts::kOk)};
  const auto open_guide = [this](int, const Variant* data) { RouterToGuideView(data, /*need_quick_auth=*/true); };
  ShowFailureAlert(MakeLoginAlert(&view_model_, texts, open_guide).SetModal(false));
}

// For auth types other than kAuthTypeUser, the text goes only to the log: the title, then the
// separator and the reason if there is one. A user login gets the same two texts as the alert's
// title and body, and a press reports the end of the login instead of calling RouterToGuideView().
void AuthorizeViewModelBase::ShowDialogForAuthFailedCommonErr(const Variant& auth_result, int auth_type) {
  const std::string title = view_model_.GetLocalizedString(kFailedTitle);
  const std::string reason = auth_result.GetString("auth_message");
  if (auth_type != velmosdk::kAuthTypeUser) {
    VELMO_LOG(Warning) << "[login-module] " << title
                       << (reason.empty() ? "" : view_model_.GetLocalizedString(kReasonSeparator) + reason);
    return;
  }
  VELMO_LOG(Warning) << "[login-module] notify to show alert caued auth failed";
  const auto pressed = [this](int, const Variant*) { OnLoginFinishNotify(Variant()); };
  const AlertTexts texts{title, reason, view_model_.GetLocalizedString(common_texts::kOk)};
  ShowFailureAlert(MakeLoginAlert(&view_model_, texts, pressed).SetModal(false));
}

void AuthorizeViewModelBase::ShowDialogForAuthFailedProhibitAppVersion() {
  VELMO_LOG(Trace) << "version prohibited";
  // An msi install returns before the alert, so neither the upgrade check nor
  // OnLoginFinishNotify() runs.
  if (velmosdk::utils::settings::GetInstallPackageType() == "msi") {
    VELMO_LOG(Trace) << "visitor && msi, pass prohibit";
    return;
  }
  const std::string app_name = context::GetAppName();
  const auto pressed = [this](int, const Variant*) {
    const Variant request = VariantMap{{"from_where", kUpgradeAskedByLogin}};
    // The answer affects only the log; the login is reported as finished in both cases.
    if (package_upgrade::CheckUpgrade(&request, /*result=*/nullptr)) VELMO_LOG(Trace) << "kStateChecking";
    OnLoginFinishNotify(Variant());
  };
  // Shown without ShowFailureAlert(), so this method neither removes other alerts nor subscribes
  // to close this one after a login.
  MakeLoginAlert(&view_model_,
                 {view_model_.GetLocalizedString(kVersionTitle),
                  view_model_.FormatString(kVersionContent).Arg("app_name", app_name).Str(),
                  view_model_.GetLocalizedString(kUpgrade)},
                 pressed)
      .Show();
}

}  // namespace velmo
