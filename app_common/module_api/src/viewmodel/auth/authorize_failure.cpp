/*
 * Decides what the user sees when a login fails. The event handler reads the result from the
 * authorization model and offers it first to the error manager, which can show a dialog described
 * in that result, and then to the derived view model. If neither takes it and the view is visible,
 * the result code picks a toast, a dialog, a verification or nothing at all.
 */
#include "framework/models/authorization.h"
#include "module_api/utils/foundation/alert.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/viewmodel/auth/authorize_view_model.h"
#include "velmosdk/types.h"
#include "viewmodel/auth/login_failure.h"

namespace velmo {
namespace {

namespace authorization = models::authorization;
using namespace velmo_common::utils;

constexpr int kLoginToast = 0x53321BDC_id;
constexpr int kAccountDisabled = 0x381D5B40_id;
constexpr int kAccountBlocked = 0x9242858D_id;
constexpr int kAccountRefusedTitle = 0xF205EC8D_id;

// Gets the same dialog as velmosdk::kSDKResultTokenExpired.
constexpr int kResultTokenExpiredToo = 5032;
constexpr int kResultNotShown = 5014;

}  // namespace

// pass_on is cleared once this view takes the failure. If nothing has claimed the event and the
// view is invisible, it stays unchanged, so that another subscriber can still react.
void AuthorizeViewModelBase::OnEventAuthFailed(const Variant* event, bool& pass_on) {
  view_model_.DisposeLoading();
  const auto result = ReadModelAnswer<Variant>(authorization::kGetAuthResult);
  const int code = result.GetInt32("auth_result");
  const bool done = HandleErrorManagerDealAuthFail(code, result, /*notify_logic_view=*/false, /*use_tips_model=*/false);
  VELMO_LOG(Trace) << "[login-module] new login error handle manager do is : " << done;
  if (done) {
    pass_on = false;
    return;
  }
  if (HandleAuthFailed(event, pass_on)) {
    VELMO_LOG(Trace) << "[login-module] child VM has done";
    return;
  }
  if (!view_model_.visible()) {
    VELMO_LOG(Trace) << "[login-module] invisible";
    return;
  }
  // A visible view claims the event even when it then shows nothing, as for a success code.
  pass_on = false;
  if (code == velmosdk::kSDKResultSuccess) {
    VELMO_LOG(Trace) << "[login-module] auth result success. ignore";
    return;
  }
  // A missing flag or a null event counts as a request to show the failure.
  if (event && !event->GetBoolean("need_show_alert", true)) return;  // The sender has already shown the failure.
  const int auth_type = ReadModelAnswer<Variant>(authorization::kQueryAuthData).GetInt32("auth_type");
  HandleAuthFailedErrCode(code, auth_type, result, result.GetBoolean("should_reconnect"));
}

// Returns true only if the error manager reports that it dealt with the failure.
// NotifyAuthFailed() runs even if there is no dialog to show; only a null result skips it.
bool AuthorizeViewModelBase::HandleErrorManagerDealAuthFail(int code, const Variant& auth_result,
                                                            bool notify_logic_view, bool use_tips_model) {
  if (auth_result.IsNull()) {
    VELMO_LOG(Trace) << "[login-module] auth_result is null";
    return false;
  }
  // A view that only runs the login may close during the calls below.
  const auto alive = view_model_.weak_from_this().lock();
  NotifyAuthFailed(code);
  // A result without the is_empty field counts as having no dialog, and the caller goes on to
  // choose by code.
  if (auth_result["message_detail_dialog"].GetBoolean("is_empty", true)) return false;
  // Created on the first failure that carries a dialog, then reused for later ones.
  if (!login_error_handle_manager_) login_error_handle_manager_ = std::make_shared<LoginErrorHandleManager>();
  login_error_handle_manager_->SetDelegate(this);
  const bool done = login_error_handle_manager_->AlertShowAuthFailedErrCode(&view_model_, code, auth_result,
                                                                            notify_logic_view, use_tips_model);
  VELMO_LOG(Trace) << "[login-module] new login error handle manager do is : " << done;
  return done;
}

void AuthorizeViewModelBase::HandleAuthFailedErrCode(int code, int auth_type, const Variant& auth_result,
                                                     bool should_reconnect) {
  const auto text = [this](int id) { return view_model_.GetLocalizedString(id); };
  const std::string server_message = auth_result.GetString("server_msg");
  switch (code) {
    case velmosdk::kSDKResultTokenExpired:
    case kResultTokenExpiredToo:
      return ShowDialogForAuthFailedTokenError();
    case velmosdk::kSDKResultAppNotAuthorized:
      return ShowDialogForAuthFailedAppAuthFailed(auth_result);
    case velmosdk::kSDKResultTokenIllegal:
      return ShowDialogForAuthFailedTokenParamIllegal(auth_type);
    // These codes end here without a message, whatever should_reconnect says.
    case kResultNotShown:
    case velmosdk::kSDKResultKickOutPreConfirm:
      return;
    case velmosdk::kSDKResultLoginToast:
      ShowToast(&view_model_, text(kLoginToast));
      OnLoginFinishNotify(VariantMap{{"type", "toast"}, {"time", kToastMs}});
      return;
    case velmosdk::kSDKResultSecurityRisk:
      return ShowDialogForAuthFailedSecurityTips(auth_type);
    case velmosdk::kSDKResultDeviceRemoved:
      return ShowDialogForDeletedFromDeviceListOffline(auth_result, auth_type);
    case velmosdk::kSDKResultPasswordChanged:
      return ShowDialogForAuthFailedPasswordChange(auth_type);
    case velmosdk::kSDKResultAccountDisabled:
      return HandleFailedDialog(text(kAccountTitle), text(kAccountDisabled), code);
    case kResultAccountBlocked:
      return HandleFailedDialog(text(kAccountTitle), text(kAccountBlocked), code);
    // The text comes from the server here, in server_msg, and in auth_message for the refused
    // account below. The two cases above use localized text.
    case kResultAccountClosed:
      return HandleFailedDialog(text(kAccountTitle), server_message, code);
    case kResultAccountRefused:
      return HandleFailedDialog(text(kAccountRefusedTitle), auth_result.GetString("auth_message"), code);
    case velmosdk::kSDKResultPlanExpired:
      return HandleFailedDialogAndGuideToPay(text(kAccountTitle), server_message, code,
                                             auth_result.GetString("sub_token"));
    case velmosdk::kSDKResultVerifyAccount:
      return HandleAccountSafeVerify(auth_result["verify_result"]);
    default:
      // should_reconnect matters only here. An unlisted code shows nothing if the flag is true,
      // while a listed one such as kResultTokenExpiredToo (5032) gets its dialog either way.
      if (!should_reconnect) ShowDialogForAuthFailedCommonErr(auth_result, auth_type);
  }
}

}  // namespace velmo
