/*
 * Asks a user to verify a corporate real name and carries out the answer. A verify event opens an
 * alert whose second button either skips the check or logs out, depending on a flag in the event.
 * The press goes to one handler, which starts the verification, tells the authorization model to
 * skip it, or withdraws the login and returns to the guide page. The alert's id and its event
 * subscriptions are kept while it is open, so that a logout or a close event can remove it.
 */
#include <string>
#include <utility>

#include "framework/models/authorization.h"
#include "module_api/utils/account/risk_verification.h"
#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/viewmodel/auth/authorize_view_model.h"
#include "velmosdk/types.h"
#include "viewmodel/auth/login_failure.h"

namespace velmo {
namespace {

namespace authorization = models::authorization;
using namespace velmo_common::utils;
using framework::UIViewModel;

constexpr int kVerify = 0xF5AAA539_id;
constexpr int kSkip = 0x7ADCEF53_id;
constexpr int kLogOut = 0x981AB747_id;

constexpr int kVerificationAlertType = 5;
constexpr int kWideButtons = 1;
constexpr int kFromCorpRealNameAlert = 3;  // The verification's "from_page".

void CorpRealNameAlertReportData(const std::string& button) {
  analytics::LogEventWithProperties("e#verification_pop#pc#click", {{"button", button}});
}

}  // namespace

void AuthorizeViewModelBase::OnEventCorpRealNameVerifyNotify(const Variant* data, bool& pass_on) {
  pass_on = false;
  analytics::LogEvent("e#verification_pop#all#exposure");
  // A repeated event replaces the open alert and its subscriptions instead of stacking a second
  // one.
  OnEventCloseCorpRealNameVerifyAlert(nullptr);
  // The button callback runs after this handler has returned, so it captures a copy and not the
  // event's pointer. A null event becomes an empty Variant.
  const Variant request = data ? *data : Variant();
  const bool can_skip = request.GetBoolean("is_show_skip_button");
  auto alert = MakeLoginAlert(
      &view_model_,
      {request.GetString("corp_real_name_title_alert"), request.GetString("corp_real_name_content_alert"),
       view_model_.GetLocalizedString(kVerify), view_model_.GetLocalizedString(can_skip ? kSkip : kLogOut)},
      [this, request](int button, auto) { OnCorpRealNameAlertPressed(button, request); });
  alert.SetAutoDismiss(false)
      .SetAutoClose(false)
      .SetType(kVerificationAlertType)
      .SetRightButtonStyleWidthType(kWideButtons)
      .SetShowCloseBtn(can_skip)
      .SetCloseBtnClickNegative(true);
  corp_real_name_alert_id_ = alert.Create();
  // After a logout, the alert's buttons would act for the next user.
  const auto close_on_logout = [this](const Variant* event) {
    if (event && event->GetInt32("auth_state") == velmosdk::kAuthStateNone) OnEventCloseCorpRealNameVerifyAlert(event);
  };
  corp_real_name_alert_events_.Subscribe({
      {authorization::kCloseCorpRealNameAlert,
       Handler(this, &AuthorizeViewModelBase::OnEventCloseCorpRealNameVerifyAlert)},
      {authorization::kAuthStateChangedForViews, close_on_logout},
  });
  alert.Show();
}

// The flag is read again here and must agree with the label chosen for the alert. With
// is_show_skip_button true, the second button says kSkip, reports "2" and skips; with false, it
// says kLogOut, reports "3" and withdraws the login.
void AuthorizeViewModelBase::OnCorpRealNameAlertPressed(int button, const Variant& request) {
  if (button == UIViewModel::kPositive) {  // The alert stays open until the login module closes it.
    CorpRealNameAlertReportData("1");
    VELMO_LOG(Trace) << "[login-module] jump to corp real name verify";
    Variant verification = request;
    verification.Set("from_page", kFromCorpRealNameAlert);
    verification.Set("custom_scheme", "");
    account::OnAccountRiskVerify(&verification, view_model_.context(), /*unused=*/false);
  } else if (request.GetBoolean("is_show_skip_button")) {
    CorpRealNameAlertReportData("2");
    VELMO_LOG(Trace) << "[login-module] skip verify";
    OnEventCloseCorpRealNameVerifyAlert(nullptr);
    CallModel(authorization::kSkipCorpRealNameVerify,
              VariantMap{{"corp_real_name_code", request.GetString("verify_code")}});
  } else {
    CorpRealNameAlertReportData("3");
    VELMO_LOG(Trace) << "[login-module] logout";
    OnEventCloseCorpRealNameVerifyAlert(nullptr);
    CallModel(authorization::kWithdrawAuthorization);
    RouterToGuideView(&request, /*need_quick_auth=*/true);
  }
}

// Can be called again after closing: the id is then -1 and nothing is disposed. The id is reset
// before DisposeAlert() runs, so a nested call cannot dispose the same alert twice.
void AuthorizeViewModelBase::OnEventCloseCorpRealNameVerifyAlert(const Variant* data) {
  corp_real_name_alert_events_.Drop();
  if (corp_real_name_alert_id_ > 0) view_model_.DisposeAlert(std::exchange(corp_real_name_alert_id_, -1));
}

}  // namespace velmo
