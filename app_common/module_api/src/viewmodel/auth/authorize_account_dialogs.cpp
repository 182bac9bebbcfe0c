/*
 * Handles logins that fail, or sessions that end, because of the state of the account: it shows an
 * alert, and pressing a button withdraws the authorization and leads to the guide page. Password
 * and security changes share ShowAccountDialog. Closed accounts and expired plans use the
 * HandleFailedDialog functions, which also report the alert and the button press to analytics and
 * can open a page for renewing the plan. The alert callbacks capture `this`, so the object must
 * still exist when a button is pressed.
 */
#include "framework/models/authorization.h"
#include "framework/models/login.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/web/derived_urls.h"
#include "module_api/utils/web/open_web_page.h"
#include "module_api/viewmodel/auth/authorize_view_model.h"
#include "util/crypto.h"
#include "utils/foundation/one_of.h"
#include "velmosdk/types.h"
#include "viewmodel/auth/login_failure.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;
using framework::UIViewModel;

constexpr int kPasswordTitle = 0x07D06B0F_id;
constexpr int kPasswordContent = 0xBE9D9BA3_id;
constexpr int kPasswordButton = 0x9E797530_id;
constexpr int kSecurityTitle = 0x5FFD76DB_id;
constexpr int kSecurityContent = 0x5FA0438B_id;
constexpr int kSecurityButton = 0xE1ABE941_id;
constexpr int kRenew = 0x85EAADCF_id;

// View models with these event priorities return to the guide page after a failed login.
constexpr uint32_t kGuidingPriorities[] = {4, 5};

// Returns the URL of the page for renewing the plan. `sub_token` logs the user in there.
std::string MakeRenewalUrl(const std::string& sub_token) {
  const std::string url = web::GetPremiumProductBuyUrl(/*renew=*/true, /*overdue=*/true);
  // Without a token the user still gets the renewal page, but isn't logged in there by the link.
  if (sub_token.empty()) {
    VELMO_LOG(Trace) << "[login-module] no expired token";
    return url;
  }
  // The renewal URL is carried inside the login URL, so it is encoded first: "a?b&c" becomes
  // "a%3Fb%26c". Unencoded, its "?" and "&" could be read as part of the outer URL.
  return web::Generate2ExternalBrowserUrlByToken(web::GetUserCenterMiddleLoginUrl(), util::crypto::RawUrlEncode(url),
                                                 sub_token);
}

// Maps a result code to the value of the "kickout_reason" property. Codes without a case give an
// empty string and not null, so the result can be logged as it is. The strings are literals, and
// the pointer stays valid after the return.
const char* KickOutReason(int code) {
  switch (code) {
    case velmosdk::kSDKResultPlanExpired:
      return "4";
    case kResultAccountClosed:
      return "3";
    case velmosdk::kSDKResultAccountDisabled:
      return "2";
    case kResultAccountBlocked:
      return "1";
    default:
      return "";
  }
}

}  // namespace

// ---- The session ended because of a change to the account ----

// If `forward_data` is set, the alert's data is passed to the guide page.
void AuthorizeViewModelBase::ShowAccountDialog(int auth_type, const char* cause, const AlertTexts& texts,
                                               bool forward_data) {
  VELMO_LOG(Warning) << "[login-module] auth as user failed cause " << cause;
  // The warning above is logged for every auth type, but other types than the user's stop here,
  // with their windows untouched and no alert.
  if (auth_type != velmosdk::kAuthTypeUser) return;
  ClearWindowOnLogoutEvent();
  // Runs for whichever button is pressed. The authorization is withdrawn before the guide page
  // opens, so that the page doesn't start with the old session.
  const auto pressed = [this, forward_data](int, const Variant* data) {
    CallModel(models::authorization::kWithdrawAuthorization);
    RouterToGuideView(forward_data ? data : nullptr, /*need_quick_auth=*/true);
  };
  ShowFailureAlert(MakeLoginAlert(&view_model_, texts, pressed).SetModal(false));
}

void AuthorizeViewModelBase::ShowDialogForAuthFailedPasswordChange(int auth_type) {
  ShowAccountDialog(auth_type, "user password change",
                    {view_model_.GetLocalizedString(kPasswordTitle), view_model_.GetLocalizedString(kPasswordContent),
                     view_model_.GetLocalizedString(kPasswordButton)});
}

void AuthorizeViewModelBase::ShowDialogForAuthFailedSecurityTips(int auth_type) {
  ShowAccountDialog(auth_type, "security issues",
                    {view_model_.GetLocalizedString(kSecurityTitle), view_model_.GetLocalizedString(kSecurityContent),
                     view_model_.GetLocalizedString(kSecurityButton)});
}

// The text comes from the server's "server_msg", while title and button are those of the security
// dialog. The logged cause is also the same, so the log doesn't tell the two apart.
void AuthorizeViewModelBase::ShowDialogForDeletedFromDeviceListOffline(const Variant& auth_result, int auth_type) {
  ShowAccountDialog(auth_type, "security issues",
                    {view_model_.GetLocalizedString(kSecurityTitle), auth_result.GetString("server_msg"),
                     view_model_.GetLocalizedString(kSecurityButton)},
                    /*forward_data=*/false);
}

// ---- The account is closed, or its plan has expired ----

void AuthorizeViewModelBase::HandleFailedDialog(const std::string& title, const std::string& content, int code) {
  VELMO_LOG(Warning) << "[login-module] auth as user failed cause account disabled";
  // `code` has no effect on what the dialog shows. It is captured so that the press is reported
  // with the same reason as the display of the alert.
  auto alert = MakeLoginAlert(&view_model_, {title, content}, [this, code](int, auto) {
    UnAuthorizeAndRouterToGuide();
    LogEventWhenLogFailed(/*show=*/false, /*confirm=*/false, code);
  });
  ShowFailureAlert(alert.SetAutoClose(false).SetModal(false));
  LogEventWhenLogFailed(/*show=*/true, /*confirm=*/false, code);
}

void AuthorizeViewModelBase::HandleFailedDialogAndGuideToPay(const std::string& title, const std::string& content,
                                                             int code, const std::string& sub_token) {
  // Adds the localized title and the renew and got-it labels, then calls the overload below, which
  // does the work.
  HandleFailedDialogAndGuideToPay(view_model_.GetLocalizedString(kAccountTitle), content,
                                  view_model_.GetLocalizedString(kRenew), view_model_.GetLocalizedString(kGotIt), code,
                                  sub_token);
}

void AuthorizeViewModelBase::HandleFailedDialogAndGuideToPay(const std::string& title, const std::string& content,
                                                             const std::string& sure_title,
                                                             const std::string& cancel_title, int code,
                                                             const std::string& sub_token) {
  VELMO_LOG(Trace) << "[login-module] title : " << title << " content : " << content << " sure_title : " << sure_title
                   << "cancel_title : " << cancel_title;
  const bool has_one_button = CallModel(models::login::kIsPurchaseHidden);
  // When purchases are hidden, the one button left carries `cancel_title`. can_renew is then
  // false, so pressing it can't open the payment page, whichever button id the alert reports. An
  // empty `sure_title` rules out renewal as well.
  const bool can_renew = !has_one_button && !sure_title.empty();
  const AlertTexts texts =
      has_one_button ? AlertTexts{title, content, cancel_title} : AlertTexts{title, content, sure_title, cancel_title};
  // `sub_token` is captured by copy because the callback runs after this method may have returned,
  // when the caller's string can be gone.
  auto alert = MakeLoginAlert(&view_model_, texts, [this, can_renew, code, sub_token](int button, const Variant*) {
    // Both buttons end the session and lead to the guide page. Renewal comes on top of that, in an
    // external browser, and is the one path here that also sends the login-finished notification.
    UnAuthorizeAndRouterToGuide();
    if (can_renew && button == UIViewModel::kPositive) {
      VELMO_LOG(Trace) << "[login-module] Guide to pay";
      OpenWebPage(MakeRenewalUrl(sub_token), view_model_.context(), /*inside=*/false);
      OnLoginFinishNotify(Variant());
    }
    LogEventWhenLogFailed(/*show=*/false, button == UIViewModel::kNegative, code);
  });
  ShowFailureAlert(alert.SetAutoClose(false).SetModal(false));
  LogEventWhenLogFailed(/*show=*/true, /*confirm=*/false, code);
}

void AuthorizeViewModelBase::LogEventWhenLogFailed(bool show, bool confirm, int code) {
  // `show` takes precedence over the other inputs. For a press, an expired plan with `confirm`
  // false counts as a renew click. A closed account with the same flags gives the confirm click
  // with reason "3", and an expired plan with `confirm` true gives the confirm click with reason
  // "4".
  const bool renew = code == velmosdk::kSDKResultPlanExpired && !confirm;
  const std::string event = show    ? "login_bekickedoutalert_null_null_null_null_explore"
                            : renew ? "login_bekickedoutalert_null_renew_null_null_click"
                                    : "login_bekickedoutalert_null_confirm_null_null_click";
  const char* reason = KickOutReason(code);
  VELMO_LOG(Trace) << "[login-module] event_key=" << event << ", reason = " << reason;
  analytics::LogEventWithProperties(event, {{"kickout_reason", reason}});
}

// ---- ILoginErrorHandleManagerDelegate ----

void AuthorizeViewModelBase::HandleFailedRouterToHome() { UnAuthorizeAndRouterToGuide(); }

// Opens the page inside the app, unlike the renewal page, and leaves the authorization as it is.
void AuthorizeViewModelBase::HandleFailedOpenWebView(const std::string& url, bool need_param) {
  OpenWebPage(url, view_model_.context(), /*inside=*/true);
}

void AuthorizeViewModelBase::HandleCloseLogicView(const std::string& type, int64_t time) {
  OnLoginFinishNotify(VariantMap{{"type", type}, {"time", time}});
}

void AuthorizeViewModelBase::HandleFailedAndRouter() {
  // View models with other priorities do nothing here: they stay on their page and keep the
  // authorization.
  if (IsOneOf(event_priority_, kGuidingPriorities)) UnAuthorizeAndRouterToGuide();
}

}  // namespace velmo
